import { formatChangePercent } from '@/lib/numbers';
import { priceChangeColour } from '../theme/priceColours';

interface PriceChangeTextProps {
  /** In percent, as the exchange sends it. */
  rate: string | null | undefined;
  className?: string;
}

/** Price change such as "+2.41%", in the colour for rise or fall. */
export function PriceChangeText({ rate, className = '' }: PriceChangeTextProps) {
  const text = formatChangePercent(rate);
  return (
    <span
      dir="ltr"
      className={`tabular-nums ${text ? priceChangeColour(text) : 'text-tertiary'} ${className}`}
    >
      {text ?? '--'}
    </span>
  );
}
