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
  rowCount: () => 1,
  calculate({ candles, rows }, from) {
    const [averages] = rows as readonly [Column];
    for (let index = from; index < candles.length; index++)
      averages[index] = averagePrice(candles, index);
  },
  columnsToFit: ({ rows }) => rows,
  legend: ({ rows }, at, { tips }, precision) => legendOf([tips], rows, at, precision),
  paint: (plot, { rows }, { lineWidth, tips }) =>
    paintIndicatorLines(plot, [tips], rows, lineWidth),
};

/** Returns NaN for a candle without prices. */
function averagePrice({ close, high, low, open }: CandleSeries, at: CandleIndex): Value {
  const sum = (open[at] as Value) + (close[at] as Value) + (high[at] as Value) + (low[at] as Value);
  return sum === 0 ? Number.NaN : sum / 4;
}
