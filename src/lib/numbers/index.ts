export * from './decimalAmountInputFormatter';
export { localizeDecimalPoint } from './displayText';
export { formatCompact, splitCompactUnit } from './formatCompact';
export { type DecimalFormat, formatDecimal } from './formatDecimal';
export * from './formatDecimalGrouped';
export * from './numberSymbols';
export { prefixPlusSign } from './prefixPlusSign';
export { trimDecimalZeros } from './trimDecimalZeros';
export { parseTypedDecimal, stripNumberGrouping, withPlainDigits } from './typedNumber';
