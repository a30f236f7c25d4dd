/*
 * Builds two indicators from one factory; they differ only in averaging function, periods and
 * colours. The entries of `calcParams` drive the rest: entry 0 gives the period for column 0 when
 * calculating, and later the label and colour of that same column in the legend and the lines.
 * Entries and columns must therefore stay in the same order.
 */
import type { Colour } from '../config/colour';
import { exponentialAverage, simpleAverage } from './averages';
import type { IndicatorConfig, IndicatorSpec } from './Indicator';
import { mainPaneConfig } from './paneConfigs';
import {
  type AverageFunction,
  calculateAverages,
  createPeriodTips,
  type PeriodTips,
  tipsIn,
} from './periods';
import { INDICATOR_COLOURS, legendOf, paintIndicatorLines } from './tips';

interface MovingAverageConfig extends IndicatorConfig {
  readonly calcParams: readonly PeriodTips[];
  readonly lineWidth: number;
}

/** Creates an indicator that paints averages of the closing prices over the candles. */
const createMovingAverage = (
  id: string,
  average: AverageFunction,
  lines: readonly (readonly [period: number, colour: Colour])[],
): IndicatorSpec<MovingAverageConfig> => ({
  key: { id, label: id },
  // The id in capitals starts the labels, so `ema` with period 5 is shown as "EMA5: ".
  defaults: (theme) => ({
    ...mainPaneConfig(theme),
    calcParams: createPeriodTips(id.toUpperCase(), lines),
    lineWidth: 0.5,
  }),
  columnCount: ({ calcParams }) => calcParams.length,
  // Hands `from` on as the start of the range, with the number of candles as its exclusive end.
  calculate({ candles, columns }, from, { calcParams }) {
    calculateAverages(average, candles.close, columns, calcParams, { from, end: candles.length });
  },
  columnsToFit: ({ columns }) => columns,
  legend: ({ columns }, index, { calcParams }, precision) =>
    legendOf(tipsIn(calcParams), columns, index, precision),
  paint: (plot, { columns }, { calcParams, lineWidth }) =>
    paintIndicatorLines(plot, tipsIn(calcParams), columns, lineWidth),
});

const { blue, green, orange, purple, red } = INDICATOR_COLOURS;

export const ma = createMovingAverage('ma', simpleAverage, [
  [5, blue],
  [10, red],
  [20, green],
]);

export const ema = createMovingAverage('ema', exponentialAverage, [
  [5, orange],
  [10, purple],
  [20, blue],
]);
