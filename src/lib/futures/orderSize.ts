import { type Decimal, decimalSetScale } from '../decimal';
import { type Figure, type Given, quotient, whenKnown } from './figure';

export type EntryUnit = 'coins' | 'cost' | 'value';
export type PriceKind = 'limit' | 'market' | 'trigger' | 'best';

/** The whole contracts in an amount of coins. */
export const contractsIn = (coins: Given, multiplier: Given): Figure =>
  whenKnown({ coins, multiplier }, ({ coins, multiplier }) => {
    const contracts = quotient(coins, multiplier);
    return contracts && decimalSetScale(contracts, 0);
  });

export const coinsIn = (contracts: Given, multiplier: Given): Figure =>
  whenKnown({ contracts, multiplier }, ({ contracts, multiplier }) => contracts.times(multiplier));

/** What was typed, in coins. Cost is the margin to spend, value what the position is worth. */
export function typedCoins(typed: Given, unit: EntryUnit, price: Given, leverage: Given): Figure {
  if (unit === 'coins') return typed ?? null;
  if (unit === 'value')
    return whenKnown({ typed, price }, (known) => quotient(known.typed, known.price));
  return whenKnown({ typed, price, leverage }, (known) =>
    quotient(known.typed.times(known.leverage), known.price),
  );
}

export const shareOfMost = (most: Given, percent: Given): Figure =>
  whenKnown({ most, percent }, ({ most, percent }) => most.times(percent).div(100));

export interface OrderPrices {
  limit?: Given;
  last?: Given;
  trigger?: Given;
  bestAsk?: Given;
  bestBid?: Given;
}

/** The price that an order is reckoned with. */
export function orderPrice(kind: PriceKind, buys: boolean, prices: OrderPrices): Figure {
  if (kind === 'limit') return prices.limit ?? null;
  if (kind === 'market') return prices.last ?? null;
  if (kind === 'trigger') return prices.trigger ?? null;
  return (buys ? prices.bestAsk : prices.bestBid) ?? null;
}

/** An opening order at market sends its value, every other order its contracts. */
export const orderVolume = (
  contracts: Given,
  opensAtMarket: boolean,
  multiplier: Given,
  price: Given,
): Figure =>
  opensAtMarket
    ? whenKnown({ contracts, multiplier, price }, (known) =>
        known.contracts.times(known.multiplier).times(known.price),
      )
    : (contracts ?? null);

/** The exchange's reading of such a value: the nearest whole number of contracts. */
export const contractsOfValue = (value: Given, multiplier: Given, price: Given): Figure =>
  whenKnown({ value, multiplier, price }, ({ value, multiplier, price }) => {
    const contracts = quotient(value, multiplier.times(price));
    return contracts && decimalSetScale(contracts, 0, 'round');
  });

/** The coins of an opening order at market that comes back from the exchange. */
export const coinsOfMarketOrder = (
  value: Given,
  fillPrice: Given,
  triggerPrice?: Given,
): Figure => {
  const price = isPrice(fillPrice) ? fillPrice : triggerPrice;
  return whenKnown({ value, price }, (known) => quotient(known.value, known.price));
};

const isPrice = (price: Given): price is Decimal => price?.gt(0) ?? false;
