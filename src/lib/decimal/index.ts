export { Decimal } from './Decimal';
export { divideDecimals } from './divideDecimals';
export * from './extremes';
export * from './parseDecimal';
export { decimalSetScale, type RoundingMode } from './rounding';
