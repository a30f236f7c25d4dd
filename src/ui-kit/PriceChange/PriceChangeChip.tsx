import { formatChangePercent } from '@/lib/numbers';
import { priceChangeColour } from '../theme/priceColours';

const CHIP_CLASSES = {
  'text-rise': 'bg-rise/12 text-rise dark:bg-rise/18',
  'text-fall': 'bg-fall/12 text-fall dark:bg-fall/18',
};

/**
 * Longest text in the normal font size. Longer texts, such as "-1,234.56%", are smaller, so that
 * the columns stay aligned.
 */
const MAX_NORMAL_LENGTH = 9;

interface PriceChangeChipProps {
  /** In percent, as the exchange sends it. */
  rate: string | null | undefined;
}

/**
 * Price change at the end of a market row. It has a minimum width, so that the rows stay aligned.
 */
export function PriceChangeChip({ rate }: PriceChangeChipProps) {
  const text = formatChangePercent(rate);
  const colour = text && priceChangeColour(text);
  return (
    <span
      dir="ltr"
      className={`inline-block h-7 min-w-16 min-[360px]:min-w-19 shrink-0 rounded-[10px] text-center px-1.5 font-medium leading-7 tabular-nums ${text && text.length > MAX_NORMAL_LENGTH ? 'text-10' : 'text-12'} ${colour ? CHIP_CLASSES[colour] : 'bg-fill text-hint'}`}
    >
      {text ?? '--'}
    </span>
  );
}
