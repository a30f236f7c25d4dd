import type { CandleSeries, Column } from '../../candles/CandleSeries';
import { formatNumberText } from '../../numberText';
import type { CandleIndex, Px, Value } from '../../units';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { subPaneConfig } from '../paneConfigs';
import { INDICATOR_COLOURS, legendOf, paintIndicatorLines, type TipsConfig, tipsOf } from '../tips';

const { blue, green, red } = INDICATOR_COLOURS;
const PRECISION = 2;
const MIDDLE = 50;

interface KdjConfig extends IndicatorConfig {
  /**
   * `n`: number of candles whose prices are compared. `m1` and `m2`: periods over which K and D are
   * smoothed.
   */
  readonly calcParam: { readonly n: number; readonly m1: number; readonly m2: number };
  readonly ktips: TipsConfig;
  readonly dtips: TipsConfig;
  readonly jtips: TipsConfig;
  readonly lineWidth: Px;
}

type Columns = readonly [k: Column, d: Column, j: Column];

const tipsIn = ({ dtips, jtips, ktips }: KdjConfig) => [ktips, dtips, jtips];

/** Position of the price between the highest and the lowest of the last candles, smoothed twice. */
export const kdj: IndicatorSpec<KdjConfig> = {
  key: { id: 'kdj', label: 'kdj' },
  defaults: () => ({
    ...subPaneConfig,
    calcParam: { n: 9, m1: 3, m2: 3 },
    ktips: tipsOf('K: ', blue),
    dtips: tipsOf('D: ', red),
    jtips: tipsOf('J: ', green),
    lineWidth: 0.5,
  }),
  columnCount: () => 3,
  calculate({ candles, columns }, from, { calcParam }) {
    const { m1, m2, n } = calcParam;
    const [k, d, j] = columns as Columns;
    for (let index = from; index < candles.length; index++) {
      k[index] = smoothed(k, index, placeInRange(candles, index, n), m1);
      d[index] = smoothed(d, index, k[index] as Value, m2);
      j[index] = 3 * (k[index] as Value) - 2 * (d[index] as Value);
    }
  },
  columnsToFit: ({ columns }) => columns,
  legend: ({ columns }, index, config) => legendOf(tipsIn(config), columns, index, PRECISION),
  axisText: (value) => formatNumberText(value, PRECISION, { thousands: true }),
  paint: (plot, { columns }, config) =>
    paintIndicatorLines(plot, tipsIn(config), columns, config.lineWidth),
};

/**
 * Returns the next smoothed value. The first value is calculated as if the previous one had been
 * `MIDDLE`.
 */
function smoothed(column: Column, index: CandleIndex, next: Value, period: number): Value {
  const previous = column[index - 1] ?? Number.NaN;
  return ((Number.isNaN(previous) ? MIDDLE : previous) * (period - 1) + next) / period;
}

/**
 * Returns where the price closed: from 0 for the lowest price of the last `count` candles to 100
 * for the highest.
 */
function placeInRange({ close, high, low }: CandleSeries, last: CandleIndex, count: number) {
  if (last < count - 1) return Number.NaN;
  let highest = high[last] as Value;
  let lowest = low[last] as Value;
  for (let index = last - count + 1; index < last; index++) {
    highest = Math.max(highest, high[index] as Value);
    lowest = Math.min(lowest, low[index] as Value);
  }
  if (highest === lowest) return MIDDLE;
  return (((close[last] as Value) - lowest) / (highest - lowest)) * 100;
}
