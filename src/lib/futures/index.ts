export * from './account';
export * from './bonus';
export * from './closingEstimate';
export * from './funding';
export {
  type ContractTerms,
  type Holding,
  keepRateOf,
  positionSize,
  positionValue,
  type Side,
} from './Holding';
export * from './liquidation';
export * from './marginRatio';
export {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  sumOf,
  whenKnown,
} from './nullableDecimals';
export * from './orderMargin';
export * from './orderSize';
export * from './profit';
export * from './riskTiers';
export * from './triggerDirection';
