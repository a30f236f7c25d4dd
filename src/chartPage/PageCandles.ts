import type { ChartController } from '@/ui-kit/chart/ChartController';
import { CandleFeed, INITIAL_CANDLE_COUNT } from '@/ui-kit/chart/candles/CandleFeed';
import { buildKlineIntervalOptions } from '@/ui-kit/chart/candles/klineIntervals';
import { loadOlderIfNear } from '@/ui-kit/chart/gestures/zoomCandles';
import { AppCandles } from './AppCandles';
import type { ChartSymbol, HistoryReply, LiveBar } from './protocol';

/**
 * Maximum number of candles to load to fill the chart. In some chart types, such as Renko, one
 * brick or column stands for many candles.
 */
const CANDLES_TO_FILL = 3000;

function timeBarOf({ barTime, barTimeShowName }: ChartSymbol) {
  const intervals = buildKlineIntervalOptions();
  const named = intervals.find(({ key }) => key === barTimeShowName);
  return named ?? intervals.find(({ bar }) => bar === barTime);
}

/** Supplies the chart with the candles of the current symbol and interval. */
export class PageCandles {
  /** Whether the candle history can't be loaded at the moment. */
  isFailed = false;
  private supply: AppCandles | null = null;
  private feed: CandleFeed | null = null;

  constructor(
    private readonly chart: ChartController,
    private readonly onFailed: () => void,
  ) {}

  show(symbol: ChartSymbol) {
    const timeBar = timeBarOf(symbol);
    if (!timeBar) return;
    this.feed?.close();
    this.isFailed = false;
    this.supply = new AppCandles(symbol.multiplier);
    this.feed = new CandleFeed(this.chart, {
      dataSource: this.supply,
      request: {
        instId: symbol.id,
        timeBar,
        precision: symbol.pricefix,
        limit: INITIAL_CANDLE_COUNT,
        after: null,
        before: null,
        state: 'none',
      },
      onFailed: (isFailed) => {
        this.isFailed = isFailed;
        this.onFailed();
      },
    });
  }

  retry() {
    this.feed?.retry();
  }

  answer(reply: HistoryReply) {
    this.supply?.answer(reply);
  }

  push(bar: LiveBar) {
    this.supply?.push(bar);
  }

  fill() {
    const { candles, series, time } = this.chart;
    const { length } = candles.displayed.series;
    const isFull = series.length * time.slot >= time.right - time.left;
    if (series !== candles.displayed.series && !isFull && length > 0 && length < CANDLES_TO_FILL)
      loadOlderIfNear(this.chart);
  }
}
