import type { Column } from '../../candles/CandleSeries';
import { formatNumberText } from '../../numberText';
import type { CandleIndex, Px, Value } from '../../units';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { subPaneConfig } from '../paneConfigs';
import { createPeriodTips, type PeriodTips, tipsIn } from '../periods';
import { INDICATOR_COLOURS, legendOf, paintIndicatorLines } from '../tips';

const { blue, orange, purple } = INDICATOR_COLOURS;
const PRECISION = 2;

interface RsiConfig extends IndicatorConfig {
  readonly calcParams: readonly PeriodTips[];
  readonly lineWidth: Px;
}

/** Share of the recent price movement that went up, from 0 to 100. */
export const rsi: IndicatorSpec<RsiConfig> = {
  key: { id: 'rsi', label: 'rsi' },
  defaults: () => ({
    ...subPaneConfig,
    calcParams: createPeriodTips('RSI', [
      [6, orange],
      [12, blue],
      [24, purple],
    ]),
    lineWidth: 0.5,
  }),
  // The first columns contain the values of all periods, the next ones the average gains, the last
  // ones the average losses.
  columnCount: ({ calcParams }) => 3 * calcParams.length,
  calculate({ candles, columns }, from, { calcParams }) {
    const { close, length } = candles;
    const periods = calcParams.length;
    calcParams.forEach(({ count }, index) => {
      const [values, gains, losses] = [
        columns[index],
        columns[index + periods],
        columns[index + 2 * periods],
      ];
      if (!values || !gains || !losses) return;
      for (let index = from; index < length; index++) {
        gains[index] = averageGain(close, gains, index, count, 1);
        losses[index] = averageGain(close, losses, index, count, -1);
        values[index] = strength(gains[index] as Value, losses[index] as Value);
      }
    });
  },
  columnsToFit: ({ columns }, { calcParams }) => columns.slice(0, calcParams.length),
  legend: ({ columns }, index, { calcParams }) =>
    legendOf(tipsIn(calcParams), columns, index, PRECISION),
  axisText: (value) => formatNumberText(value, PRECISION, { compact: true }),
  paint: (plot, { columns }, { calcParams, lineWidth }) =>
    paintIndicatorLines(plot, tipsIn(calcParams), columns, lineWidth),
};

/**
 * Returns the average gain, or the average loss if `direction` is -1. Starts with the mean of the
 * first `period` gains. Each further gain has a weight of 1/`period`.
 */
function averageGain(
  close: Column,
  averages: Column,
  index: CandleIndex,
  period: number,
  direction: 1 | -1,
): Value {
  const gain = (index: CandleIndex) =>
    Math.max(direction * ((close[index] as Value) - (close[index - 1] as Value)), 0);
  if (index < period) return Number.NaN;
  if (index > period) return ((averages[index - 1] as Value) * (period - 1) + gain(index)) / period;
  let sum = 0;
  for (let index = 1; index <= period; index++) sum += gain(index);
  return sum / period;
}

function strength(gain: Value, loss: Value): number {
  if (loss === 0) return gain > 0 ? 100 : 0;
  return 100 - 100 / (gain / loss + 1);
}
