import type { ReactNode } from 'react';
import {
  Decimal,
  type DecimalInput,
  decimalSetScale,
  minDecimal,
  toDecimalOrZero,
} from '@/lib/decimal';
import { useText } from '@/texts';
import { Divider } from '../Divider/Divider';
import { ProgressBar } from './ProgressBar';

const TONES = { buy: 'rise', sell: 'fall' } as const;

function filledPercent(filled: DecimalInput, total: DecimalInput): Decimal {
  const whole = toDecimalOrZero(total);
  if (whole.lte(0)) return new Decimal(0);
  return minDecimal(toDecimalOrZero(filled).times(100).div(whole), new Decimal(100));
}

interface FillProgressProps {
  side: 'buy' | 'sell';
  filled: DecimalInput;
  total: DecimalInput;
  /** Names the number, "Filled (%)", at the end of a row. Without it the bar says how far the order is. */
  label?: string;
  /** What the exchange calls the order's state: "Cancelled". Without it the numbers say. */
  state?: ReactNode;
}

/** How much of an order is filled. */
export function FillProgress({ side, filled, total, label, state }: FillProgressProps) {
  const t = useText();
  const percent = filledPercent(filled, total);
  const number = decimalSetScale(percent, 0).toString();
  const bar = (
    <ProgressBar value={percent.toNumber() / 100} tone={TONES[side]} className="h-1.75 w-16" />
  );
  if (label) {
    return (
      <span className="inline-flex flex-col items-end gap-0.5 text-9 tabular-nums">
        <span>
          {label}
          <Divider vertical />
          {number}
        </span>
        {bar}
      </span>
    );
  }
  const reached = percent.eq(100) ? 'trade_fullyFilled' : 'trade_partiallyTraded';
  return (
    <span className="inline-flex flex-col items-start gap-0.5 text-9 tabular-nums">
      {number}%
      <span className="flex items-center gap-2 text-11">
        {bar}
        {state || (percent.gt(0) && t(reached))}
      </span>
    </span>
  );
}
