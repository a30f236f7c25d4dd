import { formatChangePercent } from '@/lib/numbers';
import { priceChangeColour } from '../theme/priceColours';

interface ChangeTextProps {
  /** In percent, as the server sends it. */
  rate: string | null | undefined;
  className?: string;
}

/** "+2.41%" in the colour of a rise or a fall. */
export function ChangeText({ rate, className = '' }: ChangeTextProps) {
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
