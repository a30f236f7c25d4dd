export * from './account';
export * from './bonus';
export * from './closing';
export { type Figure, type Given, sumOf, whenKnown } from './figure';
export * from './funding';
export {
  type ContractTerms,
  type Holding,
  keepRateOf,
  maxFeeRateOf,
  positionSize,
  positionValue,
  type Side,
  signOf,
} from './Holding';
export * from './ladder';
export * from './liquidation';
export * from './orderNeeds';
export * from './orderSize';
export * from './profit';
export * from './risk';
