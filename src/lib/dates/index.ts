export * from './calendar';
export * from './countdown';
export * from './durations';
export { formatDate } from './formatDate';
export { formatEpochMs, isInMilliseconds } from './formatEpochMs';
export { formatSlashedDate } from './formatSlashedDate';
export { parseDateTime } from './parseDateTime';
export { readDateTime } from './readDateTime';
export { dayForExchange, timeForExchange } from './timeForExchange';
