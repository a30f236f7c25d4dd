export * from './calendar';
export * from './countdown';
export * from './durations';
export { dayForExchange, timeForExchange } from './forExchange';
export { formatDate } from './formatDate';
export { formatMilliseconds, isInMilliseconds } from './formatMilliseconds';
export { formatSlashedDate } from './formatSlashedDate';
export { parseDateTime } from './parseDateTime';
export { readMoment } from './readMoment';
