/*
 * Defines an indicator that draws one line through the mean of the open, close, high and low of
 * each candle. The calculation fills a single column, which the legend, the line and the fitting
 * of the pane then read.
 */
import type { CandleSeries, Column } from '../../candles/CandleSeries';
import type { CandleIndex, Px, Value } from '../../units';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { mainPaneConfig } from '../paneConfigs';
import { INDICATOR_COLOURS, legendOf, paintIndicatorLines, type TipsConfig, tipsOf } from '../tips';

interface AvlConfig extends IndicatorConfig {
  readonly tips: TipsConfig;
  readonly lineWidth: Px;
}

/** Average price of each candle. */
export const avl: IndicatorSpec<AvlConfig> = {
  key: { id: 'avl', label: 'avl' },
  defaults: (theme) => ({
    ...mainPaneConfig(theme),
    tips: tipsOf('AVL', INDICATOR_COLOURS.blue),
    lineWidth: 1,
  }),
  columnCount: () => 1,
  // A value depends on its own candle alone, so calculation can start at any index without earlier
  // results.
  calculate({ candles, columns }, from) {
    const [averages] = columns as readonly [Column];
    for (let index = from; index < candles.length; index++)
      averages[index] = averagePrice(candles, index);
  },
  columnsToFit: ({ columns }) => columns,
  legend: ({ columns }, index, { tips }, precision) => legendOf([tips], columns, index, precision),
  paint: (plot, { columns }, { lineWidth, tips }) =>
    paintIndicatorLines(plot, [tips], columns, lineWidth),
};

/** Returns NaN for a candle without prices. */
function averagePrice({ close, high, low, open }: CandleSeries, index: CandleIndex): Value {
  const sum =
    (open[index] as Value) +
    (close[index] as Value) +
    (high[index] as Value) +
    (low[index] as Value);
  // Prices of 10, 12, 14 and 8 give 11. A sum of 0 becomes NaN, which marks a missing value,
  // rather than a point at price 0.
  return sum === 0 ? Number.NaN : sum / 4;
}
