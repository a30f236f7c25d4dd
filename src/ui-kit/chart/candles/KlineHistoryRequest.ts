import type { Millis } from '../units';
import type { TimeBar } from './TimeBar';

/**
 * `initLoading`: the first candles are on their way. `loadMore`: older ones are, the oldest candle
 * comes near. `loadingMore`: it is reached.
 */
export type CandleLoadState = 'none' | 'initLoading' | 'loadMore' | 'loadingMore';

/** What a chart shows, and what it asks for when it needs more. */
export interface KlineHistoryRequest {
  readonly instId: string;
  /** When the oldest candle held opened. */
  readonly after: Millis | null;
  /** When the newest candle held opened. */
  readonly before: Millis | null;
  readonly timeBar: TimeBar;
  readonly limit: number;
  /** The decimals of a price. */
  readonly precision: number;
  readonly state: CandleLoadState;
}

export const dataKey = ({ instId, timeBar }: Pick<KlineHistoryRequest, 'instId' | 'timeBar'>) =>
  `${instId}-${timeBar.key}`;

/** For another chart, which starts with candles of its own. */
export const requestWithoutCursors = (request: KlineHistoryRequest): KlineHistoryRequest => ({
  ...request,
  after: null,
  before: null,
});

/** Before a page has chosen a symbol. */
export const EMPTY_REQUEST: KlineHistoryRequest = {
  instId: '',
  after: null,
  before: null,
  timeBar: {
    key: '',
    bar: '',
    milliseconds: 0,
    multiplier: 0,
    timespan: 'minute',
    showName: '',
    isUtc: false,
    locale: 'en',
    sortOrder: 0,
    intraDay: false,
  },
  limit: 100,
  precision: 4,
  state: 'none',
};
