import { useState } from 'react';
import { HOLDER_FIELDS } from '@/lib/cards';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { DEFAULT_ANSWERS, type DefaultAnswerField } from '../holderForm';
import { HolderTextField } from './HolderTextField';
import type { HolderForm } from './useHolderForm';

/** Shows the default answer in an empty field, and hides it while the user types. */
function useDefaultAnswer({ fields }: HolderForm, name: DefaultAnswerField) {
  const [isTyping, setTyping] = useState(false);
  return {
    displayedValue: fields[name] || (isTyping ? '' : DEFAULT_ANSWERS[name]),
    focus: { onFocus: () => setTyping(true), onBlur: () => setTyping(false) },
  };
}

export function AccountPurposeField({ form }: { readonly form: HolderForm }) {
  const { displayedValue, focus } = useDefaultAnswer(form, 'accountPurpose');
  return (
    <HolderTextField
      name="accountPurpose"
      label="assets_accountPurposeTitle"
      nameKey="assets_accountPurpose"
      form={{ ...form, fields: { ...form.fields, accountPurpose: displayedValue } }}
      {...(!form.fields.accountPurpose && { minLength: 0 })}
      {...focus}
    />
  );
}

interface HolderAmountFieldProps {
  readonly form: HolderForm;
  readonly name: 'annualSalary' | 'expectedMonthlyVolume';
  readonly label: string;
}

/** Field for whole US dollars. Removes the cents of a pasted amount. */
export function HolderAmountField({ form, name, label }: HolderAmountFieldProps) {
  const t = useText();
  const { displayedValue, focus } = useDefaultAnswer(form, name);
  return (
    <AmountField
      label={`* ${t(label)}`}
      placeholder={t('assets_pleaseInput')}
      unit="USD"
      decimals={0}
      value={displayedValue}
      onChange={(amount) =>
        amount.length <= HOLDER_FIELDS[name].maxLength && form.change({ [name]: amount })
      }
      disabled={form.isLocked(name)}
      {...focus}
    />
  );
}
