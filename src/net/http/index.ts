export {
  type ApiResult,
  dataOrThrow,
  failure,
  isNetworkOrServerError,
  MAX_ARRIVAL_DELAY_MS,
  mayHaveReachedExchange,
  RequestError,
  responseIsSuccess,
} from './ApiResult';
export { MAX_CACHED_AGE_MS, shortCacheTime } from './cacheTimes';
export { createQueryClient, isTemporaryError, retryUntilLoaded } from './createQueryClient';
export { debugProxyOption, startDebugProxy } from './debugProxy';
export { failureMessageOf } from './failureMessageOf';
export { fetchLatest } from './fetchLatest';
export {
  isSessionRefused,
  isShownElsewhere,
  isUndecided,
  provideToast,
} from './handleResponseCodes';
export { loadErrorText } from './loadErrorText';
export { provideSession, type RequestSession } from './ports';
export type { SendOptions } from './RequestOptions';
export { loadReactQuery, reactQuery } from './reactQuery';
export { reloadVisibleData } from './reloadVisibleData';
export { get, post } from './request';
export { retryFrequently, retryInBackground } from './retryInBackground';
export { serverDate, serverNowMs, setServerTime, useServerTime } from './serverClock';
export { streamResponse } from './streamResponse';
export { useReloadVisibleData } from './useReloadVisibleData';
