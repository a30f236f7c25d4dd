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
const QUIET_MS = 30_000;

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
  readonly supply: CandleDataSource;
  readonly request: KlineHistoryRequest;
  /**
   * Called with true if the history can't be loaded, and with false once it is. The request is
   * retried automatically.
   */
  readonly onFailed: (failed: boolean) => void;
}

/**
 * Supplies a chart with history and live candles from the exchange. Closes the gaps between them
 * after a lost connection, or after the phone was asleep.
 */
export class CandleFeed {
  private readonly leaving = new AbortController();
  private readonly stopFollowing: () => void;
  /**
   * Live candles that arrived while the history was loading. They are merged after it. Null while
   * nothing is loading.
   */
  private held: Push[] | null = null;
  /** Whether the history couldn't be loaded. Live candles are then merged without it. */
  private hasFailed = false;
  private lastPush = Number.NEGATIVE_INFINITY;
  private retryTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly chart: ChartController,
    private readonly options: FeedOptions,
  ) {
    chart.candles.switchTo(options.request, true);
    chart.loadOlder = (request) => this.loadOlder(request);
    this.stopFollowing = options.supply.follow((candle, isFirst) => this.take({ candle, isFirst }));
    void this.load();
  }

  close() {
    this.leaving.abort();
    this.stopFollowing();
    clearTimeout(this.retryTimer);
  }

  /** Retries a failed request immediately, instead of after `RETRY_DELAY_MS`. */
  retry() {
    if (this.hasFailed && !this.held) void this.load();
  }

  private merge(candles: readonly CandleModel[]) {
    this.chart.candles.merge(this.options.request, candles);
    this.chart.setLive(true);
  }

  private take(push: Push) {
    this.lastPush = performance.now();
    this.held?.push(push);
    if (this.hasFailed) this.merge([push.candle]);
    else if (!this.held) this.join(push);
  }

  private join(push: Push) {
    if (this.isAfterGap(push)) void this.load(push.candle);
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
    this.held = [];
    const { onFailed, request, supply } = this.options;
    const { signal } = this.leaving;
    try {
      const candles = await supply.fetch({ limit: request.limit, signal });
      if (signal.aborted) return;
      this.hasFailed = false;
      this.merge(candles);
      onFailed(false);
    } catch (error) {
      if (signal.aborted) return;
      log.warning(`Loading the candles failed: ${describeError(error)}`);
      this.goOnWithout(next);
      return;
    }
    const { held } = this;
    this.held = null;
    // The loaded history may end before `next`. Checking for a gap again would repeat the same
    // request forever.
    if (next) this.merge([next]);
    for (const push of held) this.join(push);
  }

  private goOnWithout(next?: CandleModel) {
    const live = [...(next ? [next] : []), ...(this.held ?? []).map(({ candle }) => candle)];
    this.held = null;
    if (performance.now() - this.lastPush > QUIET_MS) this.chart.setLive(false);
    // After an earlier failure, `take` has already merged them.
    if (!this.hasFailed) for (const candle of live) this.merge([candle]);
    this.hasFailed = true;
    this.options.onFailed(true);
    this.retryTimer = setTimeout(() => this.load(), RETRY_DELAY_MS);
  }

  private async loadOlder({ after }: KlineHistoryRequest): Promise<readonly CandleModel[]> {
    const { request, supply } = this.options;
    const older = await supply.fetch({ limit: request.limit, before: after ?? undefined });
    // If the chart has replaced its candles meanwhile, the older ones would no longer join them.
    if (after !== this.chart.candles.request.after)
      throw new Error('The chart has replaced its candles in the meantime');
    return older;
  }
}
