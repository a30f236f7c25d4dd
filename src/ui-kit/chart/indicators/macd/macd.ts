import type { Column } from '../../candles/CandleSeries';
import { formatNumberText } from '../../numberText';
import type { Plot } from '../../paint/Plot';
import type { Px, Value } from '../../units';
import { exponentialAverage } from '../averages';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { subPaneConfig } from '../paneConfigs';
import { INDICATOR_COLOURS, legendOf, paintIndicatorLines, type TipsConfig, tipsOf } from '../tips';

const { blue, green, red } = INDICATOR_COLOURS;

interface MacdConfig extends IndicatorConfig {
  /**
   * `s` and `l`: periods of the fast and the slow average. `m`: period of the average of their
   * difference.
   */
  readonly calcParam: { readonly s: number; readonly l: number; readonly m: number };
  readonly difTips: TipsConfig;
  readonly deaTips: TipsConfig;
  readonly macdTips: TipsConfig;
  readonly lineWidth: Px;
}

type Columns = readonly [
  dif: Column,
  dea: Column,
  macd: Column,
  fast: Column,
  slow: Column,
  distance: Column,
];

/** Returns the number of decimals. Two aren't enough for coins with a low price. */
const precisionOf = (pricePrecision: number) => Math.max(pricePrecision, 2);

/** How far a fast average of the price is above a slow one, and whether the distance is growing. */
export const macd: IndicatorSpec<MacdConfig> = {
  key: { id: 'macd', label: 'macd' },
  defaults: () => ({
    ...subPaneConfig,
    height: 60,
    calcParam: { s: 12, l: 26, m: 9 },
    difTips: tipsOf('DIF: ', blue),
    deaTips: tipsOf('DEA: ', red),
    macdTips: tipsOf('MACD: ', green),
    lineWidth: 0.5,
  }),
  columnCount: () => 6,
  calculate({ candles, columns }, from, { calcParam }) {
    const { l, m, s } = calcParam;
    const [dif, dea, macd, fast, slow, distance] = columns as Columns;
    const range = { from, end: candles.length };
    exponentialAverage(candles.close, fast, { ...range, period: s });
    exponentialAverage(candles.close, slow, { ...range, period: l });
    for (let index = from; index < candles.length; index++)
      distance[index] = (fast[index] as Value) - (slow[index] as Value);
    exponentialAverage(distance, dea, { ...range, period: m, first: l - 1 });
    for (let index = from; index < candles.length; index++) {
      macd[index] = 2 * ((distance[index] as Value) - (dea[index] as Value));
      // Begin all three lines at the same candle.
      dif[index] = Number.isNaN(dea[index]) ? Number.NaN : (distance[index] as Value);
    }
  },
  columnsToFit: ({ columns }) => columns.slice(0, 3),
  legend: ({ columns }, index, { deaTips, difTips, macdTips }, precision) =>
    legendOf([difTips, deaTips, macdTips], columns, index, precisionOf(precision)),
  axisText: (value, precision) => formatNumberText(value, precisionOf(precision)),
  paint(plot, { columns }, { deaTips, difTips, lineWidth }) {
    const [, , macd] = columns as Columns;
    paintBars(plot, macd);
    paintIndicatorLines(plot, [difTips, deaTips], columns, lineWidth);
  },
};

/** Paints bars that start at the zero line, and are hollow while the values are rising. */
function paintBars(plot: Plot, values: Column) {
  const { scale } = plot.pane;
  const { candleWidth } = plot.scene.config.setting;
  const zero = scale.clampedYOf(0);
  plot.inTwoColours(
    (index) => (values[index] as Value) > 0,
    (index) => {
      const value = values[index] as Value;
      if (Number.isNaN(value)) return;
      const isHollow = value > (values[index - 1] as Value);
      plot.bar(index, zero, scale.yOf(value), candleWidth, isHollow);
    },
  );
}
