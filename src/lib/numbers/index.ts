export * from './formatChangePercent';
export { formatCompact, splitCompactUnit } from './formatCompact';
export { type DecimalFormat, formatDecimal } from './formatDecimal';
export * from './formatDecimalGrouped';
export { formatSum } from './formatSum';
export * from './numberSymbols';
export * from './typedNumber';
