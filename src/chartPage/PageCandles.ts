import type { ChartController } from '@/ui-kit/chart/ChartController';
import { CandleFeed, FIRST_CANDLES } from '@/ui-kit/chart/candles/CandleFeed';
import { buildKlineIntervalOptions } from '@/ui-kit/chart/candles/klineIntervals';
import { askForOlder } from '@/ui-kit/chart/gestures/zoomCandles';
import { AppCandles } from './AppCandles';
import type { ChartSymbol, HistoryReply, LiveBar } from './protocol';

/** Bricks and columns stand for many candles each: so many may be fetched to fill a chart. */
const CANDLES_TO_FILL = 3000;

function timeBarOf({ barTime, barTimeShowName }: ChartSymbol) {
  const intervals = buildKlineIntervalOptions();
  const named = intervals.find(({ key }) => key === barTimeShowName);
  return named ?? intervals.find(({ bar }) => bar === barTime);
}

/** Gives the chart the candles of one symbol and interval after the other. */
export class PageCandles {
  /** Their history can't be had at the moment. */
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
      supply: this.supply,
      request: {
        instId: symbol.id,
        timeBar,
        precision: symbol.pricefix,
        limit: FIRST_CANDLES,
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
    const { length } = candles.shown.series;
    const isFull = series.length * time.slot >= time.right - time.left;
    if (series !== candles.shown.series && !isFull && length > 0 && length < CANDLES_TO_FILL)
      askForOlder(this.chart);
  }
}
