import { RecencyOrderedMap } from '@/lib/collections/RecencyOrderedMap';
import { describeError, log } from '@/platform/log';
import type { CandleIndex, Millis } from '../units';
import type { CandleModel } from './CandleModel';
import { CandleSeries } from './CandleSeries';
import {
  type CandleLoadState,
  dataKey,
  EMPTY_REQUEST,
  type KlineHistoryRequest,
  requestWithoutCursors,
} from './KlineHistoryRequest';
import { closeTimeOf } from './TimeBar';

/** Candles of one symbol and interval, and the state of their loading. */
interface CandleDataHolder {
  request: KlineHistoryRequest;
  readonly series: CandleSeries;
  /**
   * Whether older candles can be loaded. `silent`: the last response was empty, so don't request
   * any before the next touch.
   */
  older: 'some' | 'silent' | 'none';
  /**
   * Time until which no older candles are requested after a failure. Otherwise every move of the
   * finger would send another request.
   */
  pausedUntil: Millis;
  /**
   * Open time of the last candle before a gap. A gap appears when live candles arrive while the
   * history can't be loaded.
   */
  beforeGap: Millis | null;
}

/** Returns the page of candles before the oldest loaded one. */
export type LoadOlderCandles = (request: KlineHistoryRequest) => Promise<readonly CandleModel[]>;

export interface CandleUpdate {
  /** Whether the chart now shows another symbol or interval than before, or its first candles. */
  readonly isNewSeries: boolean;
  /** Index of the first candle that has changed. */
  readonly from: CandleIndex;
  /** Number of candles added after the one that was the newest. */
  readonly added: number;
}

const MAX_CACHED_SERIES = 12;
const RETRY_DELAY: Millis = 3000;

const createHolder = (request: KlineHistoryRequest): CandleDataHolder => ({
  request: { ...requestWithoutCursors(request), state: 'initLoading' },
  series: new CandleSeries(),
  older: 'some',
  pausedUntil: 0,
  beforeGap: null,
});

/**
 * Caches the candles of the last symbols and intervals that were shown. One of them is displayed.
 */
export class CandleStore {
  private readonly holders = new RecencyOrderedMap<string, CandleDataHolder>();
  private current: CandleDataHolder = { ...createHolder(EMPTY_REQUEST), request: EMPTY_REQUEST };
  /** Candles of the previous interval. Displayed until the first candles of the new one arrive. */
  private previous: CandleDataHolder | null = null;

  constructor(
    private readonly onCandles: (change: CandleUpdate) => void,
    private readonly onRequest: (request: KlineHistoryRequest) => void,
  ) {}

  get request(): KlineHistoryRequest {
    return this.current.request;
  }

  get displayed(): Readonly<CandleDataHolder> {
    const isWaiting = this.request.state === 'initLoading' && this.current.series.length === 0;
    return isWaiting && this.previous ? this.previous : this.current;
  }

  /**
   * Switches to another symbol or interval. With `reuse`, shows cached candles immediately. Returns
   * whether there were any.
   */
  switchTo(request: KlineHistoryRequest, { reuse = false } = {}): boolean {
    const { displayed } = this;
    const key = dataKey(request);
    const cached = this.holders.get(key);
    const isCached = reuse && cached !== undefined && cached.series.length > 0;
    if (isCached && cached === this.current) return true;
    this.previous = displayed.request.instId === request.instId ? displayed : null;
    this.current = isCached ? cached : createHolder(request);
    this.cache(key, this.current);
    this.onRequest(this.request);
    if (this.displayed !== displayed) this.onCandles({ isNewSeries: true, from: 0, added: 0 });
    return isCached;
  }

  /**
   * Merges history or live candles. If their symbol or interval is no longer displayed, they are
   * only cached.
   */
  merge(request: KlineHistoryRequest, candles: readonly CandleModel[]) {
    const key = dataKey(request);
    const holder = this.holders.get(key) ?? createHolder(request);
    this.cache(key, holder);
    const { state } = holder.request;
    this.mergeInto(holder, candles, state === 'initLoading' ? 'none' : state);
  }

  /**
   * Called while the user scrolls. `state` tells where the oldest loaded candle is: far away
   * (`none`), close to the visible part (`loadMore`) or visible (`loadingMore`). Requests older
   * candles unless it is far away. If the response contains only candles that are already loaded,
   * there are no older ones.
   */
  async loadOlderIfNeeded(
    state: 'loadMore' | 'loadingMore' | 'none',
    load: LoadOlderCandles | null,
  ) {
    const holder = this.current;
    const wasLoading = holder.request.state !== 'none';
    if (holder.request.state === 'initLoading' || holder.older !== 'some') return;
    if (performance.now() < holder.pausedUntil) return;
    this.setState(holder, wasLoading && state === 'none' ? 'loadMore' : state);
    if (wasLoading || state === 'none' || !load) return;
    try {
      const older = await load(holder.request);
      const oldest = holder.series.models[0]?.time ?? Number.POSITIVE_INFINITY;
      if (older.length === 0) holder.older = 'silent';
      else if (!older.some(({ time }) => time < oldest)) holder.older = 'none';
      this.mergeInto(holder, older, 'none');
    } catch (error) {
      log.warning(`Loading older candles failed: ${describeError(error)}`);
      holder.pausedUntil = performance.now() + RETRY_DELAY;
      this.setState(holder, 'none');
    }
  }

  /**
   * Called when the user touches the chart. If the last response was empty, older candles can be
   * requested again.
   */
  startTouch() {
    if (this.current.older === 'silent') this.current.older = 'some';
  }

  private mergeInto(
    holder: CandleDataHolder,
    candles: readonly CandleModel[],
    state: CandleLoadState,
  ) {
    const { displayed } = this;
    const { series } = holder;
    const joined = joinAtGap(holder, candles);
    const newest = series.newest?.time;
    const from = series.merge(joined);
    this.setState(holder, state);
    const isNewSeries = newest === undefined || this.displayed !== displayed;
    if (holder !== this.displayed || (from === null && !isNewSeries)) return;
    const added = newest === undefined ? 0 : series.length - series.firstAtOrAfter(newest + 1);
    this.onCandles({ isNewSeries, from: from ?? 0, added });
  }

  private setState(holder: CandleDataHolder, state: CandleLoadState) {
    const after = holder.series.models[0]?.time ?? null;
    const before = holder.series.newest?.time ?? null;
    const { request } = holder;
    if (request.state === state && request.after === after && request.before === before) return;
    holder.request = { ...request, after, before, state };
    if (holder === this.current) this.onRequest(holder.request);
  }

  private cache(key: string, holder: CandleDataHolder) {
    this.holders.set(key, holder);
    const [oldest] = this.holders.keys();
    if (this.holders.size > MAX_CACHED_SERIES && oldest !== undefined) this.holders.delete(oldest);
  }
}

/**
 * Handles gaps, and returns the candles to merge. A live candle can leave a gap, which the next
 * page of history closes. If that page doesn't reach back to the gap, all earlier candles are
 * dropped, because the missing ones would never be loaded.
 */
function joinAtGap(
  holder: CandleDataHolder,
  candles: readonly CandleModel[],
): readonly CandleModel[] {
  const { request, series } = holder;
  const newest = series.newest?.time;
  if (newest === undefined || candles.length === 0) return candles;
  const times = candles.map(({ time }) => time);
  const [first, last] = [Math.min(...times), Math.max(...times)];
  // A single candle is a live candle, not a page of history.
  if (candles.length === 1) {
    if (first > closeTimeOf(newest, request.timeBar)) holder.beforeGap ??= newest;
    return candles;
  }
  const lastBeforeGap = holder.beforeGap ?? newest;
  if (last <= lastBeforeGap) return candles;
  const live =
    holder.beforeGap === null ? [] : series.models.slice(series.firstAtOrAfter(last + 1));
  if (first > closeTimeOf(lastBeforeGap, request.timeBar)) {
    series.clear();
    holder.older = 'some';
  }
  holder.beforeGap = null;
  return [...candles, ...live];
}
