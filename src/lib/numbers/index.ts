export * from './formatChangePercent';
export { formatCoinAmount } from './formatCoinAmount';
export { formatCompact, splitCompactUnit } from './formatCompact';
export { type DecimalFormat, formatDecimal } from './formatDecimal';
export * from './formatDecimalGrouped';
export * from './numberSymbols';
export * from './typedNumber';
