import { errorText, log } from '@/platform/log';
import type { ChartController } from '../ChartController';
import type { Millis } from '../units';
import type { CandleModel } from './CandleModel';
import type { KlineHistoryRequest } from './KlineHistoryRequest';
import { closeTimeOf } from './TimeBar';

/** What a chart shows at first and can be drawn back to at once. */
export const FIRST_CANDLES = 300;
const RETRY_DELAY_MS = 3000;
/** A stream that has said nothing for so long may be gone as well. */
const QUIET_MS = 30_000;

export interface CandlePage {
  readonly limit: number;
  /** Only those that opened before this time; the newest unless given. */
  readonly before?: Millis | undefined;
  readonly signal?: AbortSignal;
}

/** `isFirst`: the connection is new, so candles before this one may have been missed. */
export type CandleListener = (candle: CandleModel, isFirst: boolean) => void;

/** Where the candles of one symbol and interval come from. */
export interface CandleSupply {
  /** Fails when the exchange can't be reached. */
  fetch(page: CandlePage): Promise<readonly CandleModel[]>;
  /** Tells of every change of the newest candle. Answers how to stop. */
  follow(onCandle: CandleListener): () => void;
}

interface Push {
  readonly candle: CandleModel;
  /** On a new connection: what came before it may be missing. */
  readonly isFirst: boolean;
}

interface FeedOptions {
  readonly supply: CandleSupply;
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
  /** Then live candles go on without history. */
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

  /** At once instead of in a while. */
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

  /** `next` has shown that something before it is missing. */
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
      log.warning(`candles failed to load: ${errorText(error)}`);
      this.goOnWithout(next);
      return;
    }
    const { held } = this;
    this.held = null;
    // The history may not have come as far as the stream: then nothing more can be had.
    if (next) this.merge([next]);
    for (const push of held) this.join(push);
  }

  private goOnWithout(next?: CandleModel) {
    const live = [...(next ? [next] : []), ...(this.held ?? []).map(({ candle }) => candle)];
    this.held = null;
    if (performance.now() - this.lastPush > QUIET_MS) this.chart.setLive(false);
    // Those of later failures have been taken in already.
    if (!this.hasFailed) for (const candle of live) this.merge([candle]);
    this.hasFailed = true;
    this.options.onFailed(true);
    this.retryTimer = setTimeout(() => this.load(), RETRY_DELAY_MS);
  }

  private async loadOlder({ after }: KlineHistoryRequest): Promise<readonly CandleModel[]> {
    const { request, supply } = this.options;
    const older = await supply.fetch({ limit: request.limit, before: after ?? undefined });
    // Candles that were dropped meanwhile leave nothing for the older ones to join.
    if (after !== this.chart.candles.request.after) throw new Error('the chart has moved on');
    return older;
  }
}
