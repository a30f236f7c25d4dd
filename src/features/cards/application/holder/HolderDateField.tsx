/*
 * Shows one date of the form as a select field. A tap opens the date picker, and the chosen day
 * goes back into the form as text.
 */
import { CalendarDays } from 'lucide-react';
import { dayForExchange, parseDateTime } from '@/lib/dates';
import { useText } from '@/texts';
import { chooseDate } from '@/ui-kit/DatePicker/chooseDate';
import { Icon } from '@/ui-kit/Icon';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import type { HolderForm } from './useHolderForm';

interface HolderDateFieldProps {
  readonly form: HolderForm;
  readonly name: 'birthday' | 'idIssueDate' | 'idExpiryDate';
  readonly label: string;
  readonly latest: Date;
  readonly earliest?: Date;
}

/** Field for a date, such as the holder's birthday. */
export function HolderDateField({ form, name, label, latest, earliest }: HolderDateFieldProps) {
  const t = useText();
  const day = form.fields[name];
  const choose = async () => {
    // A stored text that gives NaN can't be the picker's start. It then opens at `earliest`, or at
    // `latest` where no `earliest` is given.
    const time = parseDateTime(day);
    const date = await chooseDate({
      latest,
      earliest,
      initial: Number.isNaN(time) ? (earliest ?? latest) : new Date(time),
    });
    // Without a chosen date the field keeps its former value.
    if (date) form.change({ [name]: dayForExchange(date) });
  };
  return (
    <SelectField
      label={`* ${t(label)}`}
      placeholder="YYYY-MM-DD"
      value={day}
      trailing={<Icon icon={CalendarDays} size={18} className="text-tertiary" />}
      onOpen={choose}
      disabled={form.isLocked(name)}
    />
  );
}
