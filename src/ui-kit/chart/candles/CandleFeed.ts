import { describeError, log } from '@/platform/log';
import type { ChartController } from '../ChartController';
import type { Millis } from '../units';
import type { CandleModel } from './CandleModel';
import type { KlineHistoryRequest } from './KlineHistoryRequest';
import { closeTimeOf } from './TimeBar';

/**
 * Number of candles loaded first: more than are visible, so that the user can scroll back
 * immediately.
 */
export const INITIAL_CANDLE_COUNT = 300;
const RETRY_DELAY_MS = 3000;
/**
 * If the stream has been silent for this long and the history can't be loaded either, the latest
 * price may be stale, and is hidden.
 */
const MAX_SILENCE_MS = 30_000;

export interface CandlePageRequest {
  readonly limit: number;
  /** Loads only candles that opened before this time. Defaults to the newest candles. */
  readonly before?: Millis | undefined;
  readonly signal?: AbortSignal;
}

/**
 * `isFirst`: whether this is the first candle on a new connection, so that earlier ones may have
 * been missed.
 */
export type CandleListener = (candle: CandleModel, isFirst: boolean) => void;

/** Source of the candles of one symbol and interval. */
export interface CandleDataSource {
  /** Rejects if the exchange can't be reached. */
  fetch(page: CandlePageRequest): Promise<readonly CandleModel[]>;
  /** Subscribes to every change of the newest candle. Returns the function that unsubscribes. */
  follow(onCandle: CandleListener): () => void;
}

interface Push {
  readonly candle: CandleModel;
  readonly isFirst: boolean;
}

interface FeedOptions {
  readonly dataSource: CandleDataSource;
  readonly request: KlineHistoryRequest;
  /**
   * Called with true if the history can't be loaded, and with false once it is. The request is
   * retried automatically.
   */
  readonly onFailureChange: (hasFailed: boolean) => void;
}

/**
 * Supplies a chart with history and live candles from the exchange. Closes the gaps between them
 * after a lost connection, or after the phone was asleep.
 */
export class CandleFeed {
  private readonly abortController = new AbortController();
  private readonly stopFollowing: () => void;
  /**
   * Live candles that arrived while the history was loading. They are merged after it. Null while
   * nothing is loading.
   */
  private pendingPushes: Push[] | null = null;
  /** Whether the history couldn't be loaded. Live candles are then merged without it. */
  private hasFailed = false;
  private lastPushAt = Number.NEGATIVE_INFINITY;
  private retryTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly chart: ChartController,
    private readonly options: FeedOptions,
  ) {
    chart.candles.switchTo(options.request, { reuse: true });
    chart.loadOlder = (request) => this.loadOlder(request);
    this.stopFollowing = options.dataSource.follow((candle, isFirst) =>
      this.receive({ candle, isFirst }),
    );
    void this.load();
  }

  close() {
    this.abortController.abort();
    this.stopFollowing();
    clearTimeout(this.retryTimer);
  }

  /** Retries a failed request immediately, instead of after `RETRY_DELAY_MS`. */
  retry() {
    if (this.hasFailed && !this.pendingPushes) void this.load();
  }

  private merge(candles: readonly CandleModel[]) {
    this.chart.candles.merge(this.options.request, candles);
    this.chart.setLive(true);
  }

  private receive(push: Push) {
    this.lastPushAt = performance.now();
    if (this.hasFailed) this.merge([push.candle]);
    if (!this.hasFailed || this.pendingPushes) this.mergeLive(push);
  }

  private mergeLive(push: Push) {
    if (this.pendingPushes) this.pendingPushes.push(push);
    else if (this.isAfterGap(push)) void this.load(push.candle);
    else this.merge([push.candle]);
  }

  private isAfterGap({ candle, isFirst }: Push): boolean {
    const newest = this.chart.candles.request.before;
    if (newest === null) return true;
    if (isFirst) return candle.time !== newest;
    return candle.time > closeTimeOf(newest, this.options.request.timeBar);
  }

  /** Loads the newest candles. `next` is the live candle that has revealed a gap before it. */
  private async load(next?: CandleModel) {
    clearTimeout(this.retryTimer);
    this.pendingPushes = [];
    const { onFailureChange, request, dataSource } = this.options;
    const { signal } = this.abortController;
    try {
      const candles = await dataSource.fetch({ limit: request.limit, signal });
      if (signal.aborted) return;
      this.hasFailed = false;
      this.merge(candles);
      onFailureChange(false);
    } catch (error) {
      if (signal.aborted) return;
      log.warning(`Loading the candles failed: ${describeError(error)}`);
      this.continueWithoutHistory(next);
      return;
    }
    const { pendingPushes } = this;
    this.pendingPushes = null;
    // The loaded history may end before `next`. Checking for a gap again would repeat the same
    // request forever.
    if (next) this.merge([next]);
    for (const push of pendingPushes) this.mergeLive(push);
  }

  private continueWithoutHistory(next?: CandleModel) {
    const live = [
      ...(next ? [next] : []),
      ...(this.pendingPushes ?? []).map(({ candle }) => candle),
    ];
    this.pendingPushes = null;
    if (performance.now() - this.lastPushAt > MAX_SILENCE_MS) this.chart.setLive(false);
    // After an earlier failure, `receive` has already merged them.
    if (!this.hasFailed) for (const candle of live) this.merge([candle]);
    this.hasFailed = true;
    this.options.onFailureChange(true);
    this.retryTimer = setTimeout(() => this.load(), RETRY_DELAY_MS);
  }

  private async loadOlder({ after: oldest }: KlineHistoryRequest): Promise<readonly CandleModel[]> {
    const { request, dataSource } = this.options;
    const older = await dataSource.fetch({ limit: request.limit, before: oldest ?? undefined });
    // If the chart has replaced its candles meanwhile, the older ones would no longer join them.
    if (oldest !== this.chart.candles.request.after)
      throw new Error('The chart has replaced its candles in the meantime');
    return older;
  }
}
