/*
 * Stacks a small label over a fee rate in bold, formatted by `rateText`: "0.0002" becomes "0.02%",
 * and null becomes "-".
 */
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { rateText } from '../feeTexts';

interface RateCellProps {
  readonly name: 'Maker' | 'Taker';
  readonly rate: string | null;
  readonly className?: string;
}

export const RateCell = ({ name, rate, className = '' }: RateCellProps) => (
  <div className={`flex min-w-0 flex-col ${className}`}>
    <span className="text-12 text-secondary">{name}</span>
    <ShrinkText className="mt-0.5 font-bold text-18 tabular-nums">{rateText(rate)}</ShrinkText>
  </div>
);
