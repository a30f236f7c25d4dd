import { type Decimal, decimalSetScale } from '../decimal';
import {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  whenKnown,
} from './nullableDecimals';

export type AmountUnit = 'coins' | 'cost' | 'value';
export type PriceKind = 'limit' | 'market' | 'trigger' | 'best';

/**
 * Returns the number of whole contracts in an amount of coins. `multiplier` is the number of coins
 * per contract.
 */
export const coinsToContracts = (
  coins: OptionalDecimal,
  multiplier: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ coins, multiplier }, ({ coins, multiplier }) => {
    const contracts = divideOrNull(coins, multiplier);
    return contracts && decimalSetScale(contracts, 0);
  });

export const contractsToCoins = (
  contracts: OptionalDecimal,
  multiplier: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ contracts, multiplier }, ({ contracts, multiplier }) => contracts.times(multiplier));

/**
 * Converts the typed amount into coins. `cost` is the margin to spend, and `value` is the value of
 * the position.
 */
export function typedToCoins(
  typed: OptionalDecimal,
  unit: AmountUnit,
  price: OptionalDecimal,
  leverage: OptionalDecimal,
): NullableDecimal {
  if (unit === 'coins') return typed ?? null;
  if (unit === 'value')
    return whenKnown({ typed, price }, (known) => divideOrNull(known.typed, known.price));
  return whenKnown({ typed, price, leverage }, (known) =>
    divideOrNull(known.typed.times(known.leverage), known.price),
  );
}

export const percentOfMax = (max: OptionalDecimal, percent: OptionalDecimal): NullableDecimal =>
  whenKnown({ max, percent }, ({ max, percent }) => max.times(percent).div(100));

export interface OrderPrices {
  limit?: OptionalDecimal;
  last?: OptionalDecimal;
  trigger?: OptionalDecimal;
  bestAsk?: OptionalDecimal;
  bestBid?: OptionalDecimal;
}

/** Returns the price for calculating the size and costs of an order. */
export function orderPrice(kind: PriceKind, buys: boolean, prices: OrderPrices): NullableDecimal {
  if (kind === 'limit') return prices.limit ?? null;
  if (kind === 'market') return prices.last ?? null;
  if (kind === 'trigger') return prices.trigger ?? null;
  return (buys ? prices.bestAsk : prices.bestBid) ?? null;
}

/**
 * Returns the volume for the request. For market orders that open a position, this is their value;
 * for all others, the number of contracts.
 */
export const orderVolume = (
  contracts: OptionalDecimal,
  opensAtMarket: boolean,
  multiplier: OptionalDecimal,
  price: OptionalDecimal,
): NullableDecimal =>
  opensAtMarket
    ? whenKnown({ contracts, multiplier, price }, (known) =>
        known.contracts.times(known.multiplier).times(known.price),
      )
    : (contracts ?? null);

/**
 * Returns how many contracts the exchange calculates from the value of a market order: the nearest
 * whole number.
 */
export const contractsOfValue = (
  value: OptionalDecimal,
  multiplier: OptionalDecimal,
  price: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ value, multiplier, price }, ({ value, multiplier, price }) => {
    const contracts = divideOrNull(value, multiplier.times(price));
    return contracts && decimalSetScale(contracts, 0, 'round');
  });

/**
 * Returns the coins of a market order that opens a position. The exchange's records contain only
 * its value.
 */
export const coinsOfMarketOrder = (
  value: OptionalDecimal,
  fillPrice: OptionalDecimal,
  triggerPrice?: OptionalDecimal,
): NullableDecimal => {
  const price = isPrice(fillPrice) ? fillPrice : triggerPrice;
  return whenKnown({ value, price }, (known) => divideOrNull(known.value, known.price));
};

const isPrice = (price: OptionalDecimal): price is Decimal => price?.gt(0) ?? false;
