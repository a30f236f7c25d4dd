import type { ChartController } from '@/ui-kit/chart/ChartController';
import { CandleFeed, INITIAL_CANDLE_COUNT } from '@/ui-kit/chart/candles/CandleFeed';
import { buildKlineIntervalOptions } from '@/ui-kit/chart/candles/klineIntervals';
import { loadOlderIfNear } from '@/ui-kit/chart/gestures/zoomCandles';
import { AppCandleSource } from './AppCandleSource';
import type { ChartSymbol, HistoryReply, LiveBar } from './protocol';

/**
 * Maximum number of candles to load to fill the chart. In some chart types, such as Renko, one
 * brick or column stands for many candles.
 */
const MAX_CANDLES_TO_FILL = 3000;

function timeBarOf({ barTime, barTimeShowName }: ChartSymbol) {
  const intervals = buildKlineIntervalOptions();
  const intervalByKey = intervals.find(({ key }) => key === barTimeShowName);
  return intervalByKey ?? intervals.find(({ bar }) => bar === barTime);
}

/** Supplies the chart with the candles of the current symbol and interval. */
export class CandleLoader {
  /** Whether the candle history can't be loaded at the moment. */
  isFailed = false;
  private dataSource: AppCandleSource | null = null;
  private feed: CandleFeed | null = null;

  constructor(
    private readonly chart: ChartController,
    private readonly onIsFailedChanged: () => void,
  ) {}

  show(symbol: ChartSymbol) {
    const timeBar = timeBarOf(symbol);
    if (!timeBar) return;
    this.feed?.close();
    this.isFailed = false;
    this.dataSource = new AppCandleSource(symbol.multiplier);
    this.feed = new CandleFeed(this.chart, {
      dataSource: this.dataSource,
      request: {
        instId: symbol.id,
        timeBar,
        precision: symbol.pricefix,
        limit: INITIAL_CANDLE_COUNT,
        after: null,
        before: null,
        state: 'none',
      },
      onFailureChange: (isFailed) => {
        this.isFailed = isFailed;
        this.onIsFailedChanged();
      },
    });
  }

  retry() {
    this.feed?.retry();
  }

  receiveHistory(reply: HistoryReply) {
    this.dataSource?.receiveHistory(reply);
  }

  receiveLiveBar(bar: LiveBar) {
    this.dataSource?.receiveLiveBar(bar);
  }

  /** Loads older candles if the bricks or columns of the chart type don't fill the chart yet. */
  loadIfNotFull() {
    const { candles, series, time } = this.chart;
    const { length } = candles.displayed.series;
    const isDerivedFromCandles = series !== candles.displayed.series;
    const isFull = series.length * time.slot >= time.right - time.left;
    if (isDerivedFromCandles && !isFull && length > 0 && length < MAX_CANDLES_TO_FILL)
      loadOlderIfNear(this.chart);
  }
}
