import { latestAllowedBirthday } from '@/lib/cards';
import { useText } from '@/texts';
import { HolderDateField } from './HolderDateField';
import { HolderTextField } from './HolderTextField';
import type { HolderForm } from './useHolderForm';

interface HolderFieldProps {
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

export const HolderNameFields = ({ form }: HolderFieldProps) => (
  <div className="grid grid-cols-2 gap-2">
    <HolderTextField form={form} name="firstName" label="assets_openCardApplyFirstName" />
    <HolderTextField form={form} name="lastName" label="assets_openCardApplyLastName" />
  </div>
);

export const HolderBirthdayField = ({ form }: HolderFieldProps) => (
  <HolderDateField
    form={form}
    name="birthday"
    label="assets_birthday"
    latest={latestAllowedBirthday(new Date())}
  />
);

export const HolderPostCodeField = ({ form }: HolderFieldProps) => (
  <HolderTextField form={form} name="postCode" label="assets_postCode" />
);
