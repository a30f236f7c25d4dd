import { latestBirthday } from '@/lib/cards';
import { useText } from '@/texts';
import { DayPart } from './DayPart';
import { TextPart } from './TextPart';
import type { HolderForm } from './useHolderForm';

interface PartProps {
  readonly form: HolderForm;
}

export function FormHeader() {
  const t = useText();
  return (
    <header className="space-y-2">
      <h2 className="font-medium text-16">{t('assets_openCardApplyHeaderTitle')}</h2>
      <p className="text-12 text-secondary">{t('assets_openCardApplyHeaderContent')}</p>
    </header>
  );
}

export const NameParts = ({ form }: PartProps) => (
  <div className="grid grid-cols-2 gap-2">
    <TextPart form={form} name="firstName" label="assets_openCardApplyFirstName" />
    <TextPart form={form} name="lastName" label="assets_openCardApplyLastName" />
  </div>
);

export const BirthdayPart = ({ form }: PartProps) => (
  <DayPart
    form={form}
    name="birthday"
    label="assets_birthday"
    latest={latestBirthday(new Date())}
  />
);

export const PostCodePart = ({ form }: PartProps) => (
  <TextPart form={form} name="postCode" label="assets_postCode" />
);
