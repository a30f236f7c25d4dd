export {
  type ApiResult,
  dataOrThrow,
  failure,
  isLost,
  mayHaveArrived,
  RequestError,
  responseIsSuccess,
  SLOWEST_GATEWAY_MS,
} from './ApiResult';
export { askLatest } from './askLatest';
export { askedOften, askUnseen } from './askUnseen';
export { createQueryClient, mayPass, untilLoaded } from './createQueryClient';
export { debugProxyOption, startDebugProxy } from './debugProxy';
export { failureText } from './failureText';
export { openStream } from './openStream';
export { provideSession, type RequestSession } from './ports';
export { loadQueries, queries } from './queries';
export type { SendOptions } from './RequestOptions';
export { isToldAlready, isUnanswered, provideNotice, refusesSession } from './reactToCodes';
export { reasonOf } from './reasonOf';
export { RECENT_MS, soonForgotten } from './recent';
export { reloadShown } from './reloadShown';
export { get, post } from './request';
export { serverDate, serverNowMs, setServerTime, useServerTime } from './serverClock';
export { useReloadShown } from './useReloadShown';
