import type { Millis } from '../units';
import type { TimeBar } from './TimeBar';

/**
 * Loading state of the candles:
 * - `initLoading`: the first candles are loading
 * - `loadMore`: older candles are loading, and the oldest loaded candle isn't visible yet
 * - `loadingMore`: older candles are loading, and the oldest loaded candle is visible
 */
export type CandleLoadState = 'none' | 'initLoading' | 'loadMore' | 'loadingMore';

/** Symbol and interval of a chart, with everything needed to request more candles. */
export interface KlineHistoryRequest {
  readonly instId: string;
  /** Open time of the oldest loaded candle. */
  readonly after: Millis | null;
  /** Open time of the newest loaded candle. */
  readonly before: Millis | null;
  readonly timeBar: TimeBar;
  readonly limit: number;
  /** Number of decimals of a price. */
  readonly precision: number;
  readonly state: CandleLoadState;
}

export const dataKey = ({ instId, timeBar }: Pick<KlineHistoryRequest, 'instId' | 'timeBar'>) =>
  `${instId}-${timeBar.key}`;

/** Returns the request for a chart that hasn't loaded any candles yet. */
export const requestWithoutCursors = (request: KlineHistoryRequest): KlineHistoryRequest => ({
  ...request,
  after: null,
  before: null,
});

/** Used until the page has chosen a symbol. */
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
