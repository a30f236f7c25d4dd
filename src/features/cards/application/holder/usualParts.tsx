import { useState } from 'react';
import { HOLDER_FIELDS } from '@/lib/cards';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { USUAL_TEXTS, type UsualField } from '../holderForm';
import { TextPart } from './TextPart';
import type { HolderForm } from './useHolderForm';

/** What most answer alike stands there already, and gives way to whoever wants to write. */
function useUsual({ fields }: HolderForm, name: UsualField) {
  const [isTyping, setTyping] = useState(false);
  return {
    shown: fields[name] || (isTyping ? '' : USUAL_TEXTS[name]),
    focus: { onFocus: () => setTyping(true), onBlur: () => setTyping(false) },
  };
}

export function PurposePart({ form }: { readonly form: HolderForm }) {
  const { shown, focus } = useUsual(form, 'accountPurpose');
  return (
    <TextPart
      name="accountPurpose"
      label="assets_accountPurposeTitle"
      called="assets_accountPurpose"
      form={{ ...form, fields: { ...form.fields, accountPurpose: shown } }}
      {...(!form.fields.accountPurpose && { minLength: 0 })}
      {...focus}
    />
  );
}

interface SumPartProps {
  readonly form: HolderForm;
  readonly name: 'annualSalary' | 'expectedMonthlyVolume';
  readonly label: string;
}

/** Whole dollars, also where they are pasted with cents. */
export function SumPart({ form, name, label }: SumPartProps) {
  const t = useText();
  const { shown, focus } = useUsual(form, name);
  return (
    <AmountField
      label={`* ${t(label)}`}
      placeholder={t('assets_pleaseInput')}
      unit="USD"
      decimals={0}
      value={shown}
      onChange={(sum) =>
        sum.length <= HOLDER_FIELDS[name].maxLength && form.change({ [name]: sum })
      }
      disabled={form.isLocked(name)}
      {...focus}
    />
  );
}
