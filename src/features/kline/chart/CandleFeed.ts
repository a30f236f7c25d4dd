import { type CandleSource, fetchCandles, followCandles } from '@/data/markets';
import { errorText, log } from '@/platform/log';
import {
  type CandleModel,
  type ChartController,
  closeTimeOf,
  type KlineHistoryRequest,
} from '@/ui-kit/chart';

const RETRY_DELAY = 3000;

interface Push {
  readonly candle: CandleModel;
  /** On a new connection: what came before it may be missing. */
  readonly isFirst: boolean;
}

interface FeedOptions {
  readonly source: CandleSource;
  readonly request: KlineHistoryRequest;
  /** Tells whether the history can't be had at the moment. It is asked for again by itself. */
  readonly onFailed: (failed: boolean) => void;
}

/**
 * Gives a chart its candles, from the exchange's history and as they are made, and closes the gaps
 * that a lost connection or a sleeping phone leaves between the two.
 */
export class CandleFeed {
  private readonly leaving = new AbortController();
  private readonly stopFollowing: () => void;
  /** What is pushed while history is on its way comes after it. */
  private held: Push[] | null = null;
  private retry: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly chart: ChartController,
    private readonly options: FeedOptions,
  ) {
    chart.candles.switchTo(options.request, true);
    chart.loadOlder = (request) => this.loadOlder(request);
    this.stopFollowing = followCandles(options.source, (candle, isFirst) =>
      this.take({ candle, isFirst }),
    );
    void this.load();
  }

  close() {
    this.leaving.abort();
    this.stopFollowing();
    clearTimeout(this.retry);
  }

  private merge(candles: readonly CandleModel[]) {
    this.chart.candles.merge(this.options.request, candles);
  }

  private take(push: Push) {
    if (this.held) this.held.push(push);
    else if (this.isAfterGap(push)) void this.load(push.candle);
    else this.merge([push.candle]);
  }

  private isAfterGap({ candle, isFirst }: Push): boolean {
    const newest = this.chart.candles.request.before;
    if (newest === null) return true;
    if (isFirst) return candle.time !== newest;
    return candle.time > closeTimeOf(newest, this.options.request.timeBar);
  }

  /** `next` has shown that something before it is missing. */
  private async load(next?: CandleModel) {
    this.held = [];
    const { onFailed, request, source } = this.options;
    const { signal } = this.leaving;
    try {
      const candles = await fetchCandles(source, { limit: request.limit, signal });
      if (signal.aborted) return;
      this.merge(candles);
      onFailed(false);
    } catch (error) {
      if (signal.aborted) return;
      log.warning(`candles failed to load: ${errorText(error)}`);
      onFailed(true);
      this.retry = setTimeout(() => this.load(next), RETRY_DELAY);
      return;
    }
    const { held } = this;
    this.held = null;
    // The history may not have come as far as the stream: then nothing more can be had.
    if (next) this.merge([next]);
    for (const push of held) this.take(push);
  }

  private async loadOlder({ after }: KlineHistoryRequest): Promise<readonly CandleModel[]> {
    const { request, source } = this.options;
    const older = await fetchCandles(source, { limit: request.limit, before: after ?? undefined });
    // Candles that were dropped meanwhile leave nothing for the older ones to join.
    if (after !== this.chart.candles.request.after) throw new Error('the chart has moved on');
    return older;
  }
}
