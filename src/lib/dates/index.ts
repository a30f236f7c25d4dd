export * from './calendar';
export * from './countdown';
export * from './durations';
export { dayForExchange, timeForExchange } from './forExchange';
export { formatDate, formatMilliseconds, formatSlashedDate } from './formatDate';
export { parseDateTime } from './parseDateTime';
export { readMoment } from './readMoment';
