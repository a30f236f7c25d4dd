import { RecencyOrderedMap } from '@/lib/collections/RecencyOrderedMap';
import { errorText, log } from '@/platform/log';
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

/** The candles of one request. */
interface CandleDataHolder {
  request: KlineHistoryRequest;
  readonly series: CandleSeries;
  /** "silent": none came when older ones were asked for last, and until the next touch nobody asks again. */
  older: 'some' | 'silent' | 'none';
  /** After a failure older ones aren't asked for again at every move of the finger. */
  pausedUntil: Millis;
  /** The last candle before a gap, where live ones go on while history can't be loaded. */
  beforeGap: Millis | null;
}

/** Answers the page before the oldest candle held. */
export type LoadOlderCandles = (request: KlineHistoryRequest) => Promise<readonly CandleModel[]>;

export interface CandleChange {
  /** Other candles are shown than before. */
  readonly isAnother: boolean;
  readonly from: CandleIndex;
  /** How many candles newer than those before came in. */
  readonly added: number;
}

const KEPT = 12;
const PAUSE: Millis = 3000;

const holderOf = (request: KlineHistoryRequest): CandleDataHolder => ({
  request: { ...requestWithoutCursors(request), state: 'initLoading' },
  series: new CandleSeries(),
  older: 'some',
  pausedUntil: 0,
  beforeGap: null,
});

/** The candles of the symbols and intervals seen last, one of them on screen. */
export class CandleStore {
  private readonly holders = new RecencyOrderedMap<string, CandleDataHolder>();
  private current: CandleDataHolder = { ...holderOf(EMPTY_REQUEST), request: EMPTY_REQUEST };
  /** Stays on screen until the first candles of the interval chosen instead are there. */
  private leaving: CandleDataHolder | null = null;

  constructor(
    private readonly onCandles: (change: CandleChange) => void,
    private readonly onRequest: (request: KlineHistoryRequest) => void,
  ) {}

  get request(): KlineHistoryRequest {
    return this.current.request;
  }

  get shown(): Readonly<CandleDataHolder> {
    const isWaiting = this.request.state === 'initLoading' && this.current.series.length === 0;
    return isWaiting && this.leaving ? this.leaving : this.current;
  }

  /** With `reuse`, candles held from before are shown at once; answers whether there were any. */
  switchTo(request: KlineHistoryRequest, reuse = false): boolean {
    const { shown } = this;
    const key = dataKey(request);
    const known = this.holders.get(key);
    const isKnown = reuse && known !== undefined && known.series.length > 0;
    if (isKnown && known === this.current) return true;
    this.leaving = shown.request.instId === request.instId ? shown : null;
    this.current = isKnown ? known : holderOf(request);
    this.hold(key, this.current);
    this.onRequest(this.request);
    if (this.shown !== shown) this.onCandles({ isAnother: true, from: 0, added: 0 });
    return isKnown;
  }

  /** History, or candles that were pushed. Those of a request that was left are only kept. */
  merge(request: KlineHistoryRequest, candles: readonly CandleModel[]) {
    const key = dataKey(request);
    const holder = this.holders.get(key) ?? holderOf(request);
    this.hold(key, holder);
    const { state } = holder.request;
    this.mergeInto(holder, candles, state === 'initLoading' ? 'none' : state);
  }

  /**
   * Tells how near the oldest candle is. The first time that it is near, older ones are asked for;
   * an answer that only repeats what is there means that there are none.
   */
  async approachOldest(state: 'loadMore' | 'loadingMore' | 'none', load: LoadOlderCandles | null) {
    const holder = this.current;
    const wasAskedFor = holder.request.state !== 'none';
    if (holder.request.state === 'initLoading' || holder.older !== 'some') return;
    if (performance.now() < holder.pausedUntil) return;
    this.setState(holder, wasAskedFor && state === 'none' ? 'loadMore' : state);
    if (wasAskedFor || state === 'none' || !load) return;
    try {
      const older = await load(holder.request);
      const oldest = holder.series.models[0]?.time ?? Number.POSITIVE_INFINITY;
      if (older.length === 0) holder.older = 'silent';
      else if (!older.some(({ time }) => time < oldest)) holder.older = 'none';
      this.mergeInto(holder, older, 'none');
    } catch (error) {
      log.warning(`older candles failed to load: ${errorText(error)}`);
      holder.pausedUntil = performance.now() + PAUSE;
      this.setState(holder, 'none');
    }
  }

  /** A finger or the mouse takes hold of the chart. */
  startTouch() {
    if (this.current.older === 'silent') this.current.older = 'some';
  }

  private mergeInto(
    holder: CandleDataHolder,
    candles: readonly CandleModel[],
    state: CandleLoadState,
  ) {
    const { shown } = this;
    const { series } = holder;
    const whole = joinAtGap(holder, candles);
    const newest = series.newest?.time;
    const from = series.merge(whole);
    this.setState(holder, state);
    const isAnother = newest === undefined || this.shown !== shown;
    if (holder !== this.shown || (from === null && !isAnother)) return;
    const added = newest === undefined ? 0 : series.length - series.firstAtOrAfter(newest + 1);
    this.onCandles({ isAnother, from: from ?? 0, added });
  }

  private setState(holder: CandleDataHolder, state: CandleLoadState) {
    const after = holder.series.models[0]?.time ?? null;
    const before = holder.series.newest?.time ?? null;
    const { request } = holder;
    if (request.state === state && request.after === after && request.before === before) return;
    holder.request = { ...request, after, before, state };
    if (holder === this.current) this.onRequest(holder.request);
  }

  private hold(key: string, holder: CandleDataHolder) {
    this.holders.set(key, holder);
    const [oldest] = this.holders.keys();
    if (this.holders.size > KEPT && oldest !== undefined) this.holders.delete(oldest);
  }
}

/**
 * A live candle may leave a gap, which the next page of history closes. What a page doesn't reach
 * would never be joined again: then it starts afresh. Answers what is to be merged.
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
  if (candles.length === 1) {
    if (first > closeTimeOf(newest, request.timeBar)) holder.beforeGap ??= newest;
    return candles;
  }
  const joint = holder.beforeGap ?? newest;
  if (last <= joint) return candles;
  const live =
    holder.beforeGap === null ? [] : series.models.slice(series.firstAtOrAfter(last + 1));
  if (first > closeTimeOf(joint, request.timeBar)) {
    series.clear();
    holder.older = 'some';
  }
  holder.beforeGap = null;
  return [...candles, ...live];
}
