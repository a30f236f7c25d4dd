export * from './account';
export * from './bonus';
export * from './closing';
export { type Figure, type Given, quotient, sumOf, whenKnown } from './figure';
export * from './funding';
export {
  type ContractTerms,
  type Holding,
  keepRateOf,
  positionSize,
  positionValue,
  type Side,
} from './Holding';
export * from './ladder';
export * from './liquidation';
export * from './orderNeeds';
export * from './orderSize';
export * from './profit';
export * from './risk';
export * from './wayTo';
