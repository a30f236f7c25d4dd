import type { CandleSeries, Column } from '../../candles/CandleSeries';
import type { Colour } from '../../config/colour';
import type { CandleIndex, Value } from '../../units';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { mainPaneConfig } from '../paneConfigs';
import { INDICATOR_COLOURS, legendOf, type TipsConfig, tipsOf } from '../tips';
import { paintDots } from './paintDots';

interface SarConfig extends IndicatorConfig {
  /**
   * How far the stop price moves towards the extreme price, as a fraction of the distance: the
   * initial value, the increase with each new extreme, and the maximum.
   */
  readonly calcParam: { readonly startAf: number; readonly step: number; readonly maxAf: number };
  readonly tips: TipsConfig;
  /** Null to use the colours of the trends. */
  readonly dotColor: Colour | null;
}

/** Stop price after a candle, with the values needed to calculate the next one. */
interface Trend {
  readonly stop: Value;
  readonly direction: number;
  /**
   * Highest price of a rising trend, or lowest price of a falling one. NaN if the trend has just
   * turned.
   */
  readonly extreme: Value;
  readonly factor: number;
}

export type SarColumns = readonly [
  stop: Column,
  direction: Column,
  extreme: Column,
  factor: Column,
];

/**
 * Parabolic SAR: stop prices that follow the price, and change sides when the price reaches them.
 */
export const sar: IndicatorSpec<SarConfig> = {
  key: { id: 'sar', label: 'sar' },
  defaults: (theme) => ({
    ...mainPaneConfig(theme),
    calcParam: { startAf: 0.02, step: 0.02, maxAf: 0.2 },
    tips: tipsOf('SAR: ', INDICATOR_COLOURS.red),
    dotColor: null,
  }),
  columnCount: () => 4,
  calculate({ candles, columns }, from, { calcParam }) {
    const [stops, directions, extremes, factors] = columns as SarColumns;
    // A single candle has no trend. Its stop price is calculated when the second candle arrives.
    const start = from > 1 ? from : 0;
    let trend =
      start > 0 ? trendAt(columns as SarColumns, start - 1) : firstTrend(candles, calcParam);
    for (let index = start; index < candles.length; index++) {
      trend = nextTrend(trend, candles, index, calcParam);
      stops[index] = candles.length > 1 ? trend.stop : Number.NaN;
      directions[index] = trend.direction;
      extremes[index] = trend.extreme;
      factors[index] = trend.factor;
    }
  },
  columnsToFit: ({ columns }) => columns.slice(0, 1),
  legend: ({ columns }, index, { tips }, precision) =>
    legendOf([tips], columns, index, precision, { thousands: true }),
  paint: (plot, { columns }, { dotColor }) => paintDots(plot, columns as SarColumns, dotColor),
};

const trendAt = (
  [stops, directions, extremes, factors]: SarColumns,
  index: CandleIndex,
): Trend => ({
  stop: stops[index] as Value,
  direction: directions[index] as number,
  extreme: extremes[index] as Value,
  factor: factors[index] as number,
});

const firstTrend = ({ high }: CandleSeries, { startAf }: SarConfig['calcParam']): Trend => ({
  stop: high[0] as Value,
  direction: -1,
  extreme: Number.NaN,
  factor: startAf,
});

function nextTrend(
  { direction, extreme, factor, stop }: Trend,
  { high, low }: CandleSeries,
  index: CandleIndex,
  { maxAf, startAf, step }: SarConfig['calcParam'],
): Trend {
  const isBeyond = (value: Value, other: Value) => (value - other) * direction > 0;
  const [ahead, behind] = direction > 0 ? [high, low] : [low, high];
  const reached = ahead[index] as Value;
  const isNew = Number.isNaN(extreme) || isBeyond(reached, extreme);
  const farthest = isNew ? reached : extreme;
  const nextFactor = isNew ? Math.min(factor + step, maxAf) : factor;
  const moved = stop + (farthest - stop) * nextFactor;
  // The stop price must not pass the previous candle: its low in a rising trend, its high in a
  // falling one.
  const limit = behind[index - 1] ?? moved;
  const next = isBeyond(moved, limit) ? limit : moved;
  if (isBeyond(next, behind[index] as Value))
    return { stop: farthest, direction: -direction, extreme: Number.NaN, factor: startAf };
  return { stop: next, direction, extreme: farthest, factor: nextFactor };
}
