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

interface OrderFillProgressProps {
  side: 'buy' | 'sell';
  filled: DecimalInput;
  total: DecimalInput;
  /**
   * Text in front of the number, such as "Filled (%)". With a label, the number has no percent sign
   * and the order's state isn't displayed.
   */
  label?: string;
  /**
   * State of the order, such as "Cancelled". By default "Partially filled" or "Filled", depending
   * on the numbers.
   */
  state?: ReactNode;
}

/** Filled percentage of an order, as a number and a bar. */
export function OrderFillProgress({ side, filled, total, label, state }: OrderFillProgressProps) {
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
  const defaultStateKey = percent.eq(100) ? 'trade_fullyFilled' : 'trade_partiallyTraded';
  return (
    <span className="inline-flex flex-col items-start gap-0.5 text-9 tabular-nums">
      {number}%
      <span className="flex items-center gap-2 text-11">
        {bar}
        {state || (percent.gt(0) && t(defaultStateKey))}
      </span>
    </span>
  );
}
