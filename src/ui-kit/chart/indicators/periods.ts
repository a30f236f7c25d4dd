import type { Column } from '../candles/CandleSeries';
import type { Colour } from '../config/colour';
import type { AverageRange } from './averages';
import { type TipsConfig, tipsOf } from './tips';

/** One line of an indicator that is calculated for several periods. */
export interface PeriodTips {
  readonly count: number;
  readonly tips: TipsConfig;
}

/**
 * Returns one line for each period. For `createPeriodTips('MA', [[5, blue]])`, its label is
 * "MA5: ".
 */
export const createPeriodTips = (name: string, lines: readonly (readonly [number, Colour])[]) =>
  lines.map(
    ([count, colour]): PeriodTips => ({ count, tips: tipsOf(`${name}${count}: `, colour) }),
  );

export const tipsIn = (periods: readonly PeriodTips[]) => periods.map(({ tips }) => tips);

export type AverageFunction = (source: Column, target: Column, range: AverageRange) => void;

/** Calculates one column for each period. */
export function calculateAverages(
  average: AverageFunction,
  source: Column,
  columns: readonly Column[],
  periods: readonly PeriodTips[],
  range: Omit<AverageRange, 'period'>,
) {
  periods.forEach(({ count }, index) => {
    const column = columns[index];
    if (column) average(source, column, { ...range, period: count });
  });
}
