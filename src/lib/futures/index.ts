export * from './account';
export * from './bonus';
export * from './closing';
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
export * from './risk';
export * from './riskTiers';
export * from './triggerDirection';
