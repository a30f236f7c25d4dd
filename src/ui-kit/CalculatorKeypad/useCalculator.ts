import { useState } from 'react';
import type { Decimal } from '@/lib/decimal';
import {
  type CalculatorKey,
  type CalculatorLimits,
  type CalculatorStatus,
  calculate,
  calculatedValue,
  calculatorStatus,
  finishCalculation,
  NO_CALCULATION,
  pressKey,
} from './calculation';

export interface Calculator {
  /** What is typed so far, with a point before the fraction: for `AmountBox`. */
  readonly text: string;
  readonly value: Decimal;
  readonly status: CalculatorStatus;
  press(key: CalculatorKey): void;
  calculate(): void;
  /** Whatever is typed becomes an amount. */
  finish(): void;
  clear(): void;
}

/** An amount that is typed on a `CalculatorKeypad`. The screen owns it, and shows it in an `AmountBox`. */
export function useCalculator(limits: CalculatorLimits): Calculator {
  const [calculation, setCalculation] = useState(NO_CALCULATION);
  return {
    text: calculation.text,
    value: calculatedValue(calculation),
    status: calculatorStatus(calculation, limits),
    press: (key) => setCalculation((now) => pressKey(now, key, limits)),
    calculate: () => setCalculation((now) => calculate(now, limits)),
    finish: () => setCalculation((now) => finishCalculation(now, limits)),
    clear: () => setCalculation(NO_CALCULATION),
  };
}
