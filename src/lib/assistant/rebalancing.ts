import { type Decimal, decimalSetScale } from '../decimal';
import {
  coinsToContracts,
  type NullableDecimal,
  type OptionalDecimal,
  type Side,
  whenKnown,
} from '../futures';
import { type AdvisedContract, roundContractPrice } from './adviceReaders';

/**
 * Returns the number of contracts of a position. The assistant's advice contains only its value.
 */
export const contractsOfPosition = (
  value: NullableDecimal,
  currentPrice: NullableDecimal,
  contract: AdvisedContract,
): NullableDecimal =>
  whenKnown({ value, price: roundContractPrice(currentPrice, contract) }, ({ value, price }) =>
    decimalSetScale(value.div(price.times(contract.multiplier)), 0, 'round'),
  );

/**
 * Tolerated change in size, as a fraction. Most positions have changed slightly since the advice
 * was written.
 */
const SIZE_TOLERANCE = 0.01;

/** Returns whether a position still has about the size for which the advice was written. */
export const hasAdvisedSize = (current: Decimal, advised: Decimal): boolean =>
  current.minus(advised).abs().lte(advised.times(SIZE_TOLERANCE));

export const contractsToReduce = (
  contracts: OptionalDecimal,
  fraction: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ contracts, fraction }, ({ contracts, fraction }) =>
    decimalSetScale(contracts.times(fraction), 0),
  );

export const contractsToAdd = (
  coins: NullableDecimal,
  { multiplier }: AdvisedContract,
): NullableDecimal => coinsToContracts(coins, multiplier);

type LeverageBySide = Readonly<Record<Side, number>>;

/** Returns the leverage of both sides after changing the leverage of `side` to `target`. */
export const changeLeverageOfSide = (
  current: LeverageBySide,
  side: Side,
  target: number,
): LeverageBySide => ({
  ...current,
  [side]: target,
});

/** The smallest order is one contract. */
export const isOrderable = (contracts: NullableDecimal): contracts is Decimal =>
  contracts?.gte(1) ?? false;
