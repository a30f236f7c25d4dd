export { type ApiResult, responseIsSuccess } from './ApiResult';
export { provideNotice } from './noticePort';
export { openStream } from './openStream';
export { dataOrThrow, RequestError } from './RequestError';
export { get, post } from './request';
export { provideRouting } from './routingPort';
export { provideSession, type RequestSession, type SessionPort } from './sessionPort';
