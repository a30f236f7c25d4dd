import { formatChangePercent } from '@/lib/numbers';
import { priceChangeColour } from '../theme/priceColours';

const LOOKS = {
  'text-rise': 'bg-rise/12 text-rise dark:bg-rise/18',
  'text-fall': 'bg-fall/12 text-fall dark:bg-fall/18',
};

/** "-1,234.56%" and what is longer takes smaller digits, so that the rows keep their columns. */
const LONG = 9;

interface ChangeChipProps {
  /** In percent, as the server sends it. */
  rate: string | null | undefined;
}

/** The change at the end of a market row, as wide in every row that can hold it. */
export function ChangeChip({ rate }: ChangeChipProps) {
  const text = formatChangePercent(rate);
  const colour = text && priceChangeColour(text);
  return (
    <span
      dir="ltr"
      className={`inline-block h-7 min-w-16 min-[360px]:min-w-19 shrink-0 rounded-[10px] text-center px-1.5 font-medium leading-7 tabular-nums ${text && text.length > LONG ? 'text-10' : 'text-12'} ${colour ? LOOKS[colour] : 'bg-fill text-hint'}`}
    >
      {text ?? '--'}
    </span>
  );
}
