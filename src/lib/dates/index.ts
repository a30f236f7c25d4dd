export * from './calendar';
export * from './countdown';
export { formatDate, formatFuturesDate } from './formatDate';
export { parseDateTime } from './parseDateTime';
export { readMoment } from './readMoment';
