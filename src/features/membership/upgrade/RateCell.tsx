import { rateText } from '../figures';

interface RateCellProps {
  readonly name: 'Maker' | 'Taker';
  readonly rate: string | null;
  readonly className?: string;
}

export const RateCell = ({ name, rate, className = '' }: RateCellProps) => (
  <div className={`min-w-0 ${className}`}>
    <p className="text-12 text-secondary">{name}</p>
    <p className="mt-0.5 truncate font-bold text-18 tabular-nums">{rateText(rate)}</p>
  </div>
);
