import type { Plot } from '../../paint/Plot';
import type { Value } from '../../units';
import type { IndicatorSpec } from '../Indicator';
import { type CandleIndicatorConfig, candleConfig } from './candleConfig';
import { paintCloseLine } from './paintCloseLine';
import { paintExtremeMarks } from './paintExtremeMarks';

/** The candles themselves, or the line of closing prices. */
export const candle: IndicatorSpec<CandleIndicatorConfig> = {
  key: { id: 'candle', label: 'Candle' },
  defaults: candleConfig,
  rowCount: () => 0,
  calculate() {},
  ranged: ({ candles }) => [candles.high, candles.low],
  paint(plot, _, config) {
    if (plot.scene.request.timeBar.intraDay) return paintCloseLine(plot);
    paintCandles(plot);
    paintExtremeMarks(plot, config);
  },
};

function paintCandles(plot: Plot) {
  const { close, high, low, open } = plot.scene.candles;
  const { candleWidth, minCandleHeight } = plot.scene.config.setting;
  const { scale } = plot.pane;
  const least = plot.pen.thickness(minCandleHeight);
  const hasBodies = plot.isWider(candleWidth);
  plot.inCandleColours((index, rising) => {
    const top = scale.yOf(high[index] as Value);
    const bottom = scale.yOf(low[index] as Value);
    plot.bar(index, top, hasBodies ? bottom : Math.max(bottom, top + least));
    if (!hasBodies) return;
    const from = scale.yOf(open[index] as Value);
    const to = scale.yOf(close[index] as Value);
    // A candle that closes where it opened still shows.
    const end = Math.abs(to - from) < least ? from + (rising ? -least : least) : to;
    plot.bar(index, from, end, candleWidth);
  });
}
