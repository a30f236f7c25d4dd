import { Funnel } from 'lucide-react';
import { type DateRange, lastMonths } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { chooseRecordFilter } from '@/views/records';

interface DaysFilterProps {
  /** Null for all days. */
  readonly range: DateRange | null;
  readonly onChange: (range: DateRange) => void;
}

export function DaysFilter({ range, onChange }: DaysFilterProps) {
  const t = useText();
  const choose = async () => {
    const currentFilter = { ...(range ?? lastMonths(1, serverDate())), coin: '', kind: '' };
    const selectedFilter = await chooseRecordFilter({ currentFilter });
    if (selectedFilter) onChange({ start: selectedFilter.start, end: selectedFilter.end });
  };
  return (
    <IconButton
      icon={Funnel}
      size="small"
      label={t('trade_select')}
      onClick={choose}
      className={`ms-auto ${range ? 'text-accent' : 'text-secondary'}`}
    />
  );
}
