import type { Contract } from '@/data/futures/account';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
  type OrderChange,
  OrderTypeCode,
} from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import {
  coinsToContracts,
  contractsOfValue,
  contractsToCoins,
  type NullableDecimal,
  orderVolume,
  percentOfMax,
} from '@/lib/futures';

/** Values in the sheet that changes an order. Numbers are decimal strings. */
export interface OrderEntry {
  /** Empty if the order has no such price. */
  readonly triggerPrice: string;
  readonly price: string;
  readonly atMarket: boolean;
  /** In coins. */
  readonly quantity: string;
}

type ChangeableOrder = FuturesOrder | FuturesTriggerOrder;

const positiveText = (value: NullableDecimal | undefined) => (value?.gt(0) ? value.toString() : '');

const isAtMarket = (order: ChangeableOrder): order is FuturesTriggerOrder =>
  isTriggerOrder(order) && order.type === OrderTypeCode.market;

/**
 * Returns the current quantity of an order in coins. For a market order that opens a position,
 * `volume` is the order's value.
 */
function quantityOf(order: ChangeableOrder, contract: Contract): NullableDecimal {
  const multiplier = new Decimal(contract.multiplier);
  const volume = tryParseDecimal(order.volume);
  const contracts =
    isAtMarket(order) && order.open === 'OPEN'
      ? contractsOfValue(volume, multiplier, tryParseDecimal(order.triggerPrice))
      : volume;
  return contractsToCoins(contracts, multiplier);
}

/**
 * A planned order can lack a price without being marked as a market order. Its volume is in
 * contracts then.
 */
const hasNoPrice = (order: ChangeableOrder): boolean =>
  isTriggerOrder(order) && tryParseDecimal(order.price)?.isZero() === true;

export const orderEntryOf = (order: ChangeableOrder, contract: Contract): OrderEntry => ({
  triggerPrice: isTriggerOrder(order) ? positiveText(tryParseDecimal(order.triggerPrice)) : '',
  price: positiveText(tryParseDecimal(order.price)),
  atMarket: isAtMarket(order) || hasNoPrice(order),
  quantity: positiveText(quantityOf(order, contract)),
});

export const hasEntryChanged = (entry: OrderEntry, other: OrderEntry) =>
  entry.atMarket !== other.atMarket ||
  entry.triggerPrice !== other.triggerPrice ||
  entry.quantity !== other.quantity ||
  (!entry.atMarket && entry.price !== other.price);

/**
 * Returns a percentage of the order's original quantity, rounded down to whole contracts. All
 * quantities are in coins.
 */
export const quantityAtPercent = (
  originalQuantity: string,
  percent: number,
  { multiplier }: Contract,
): string => {
  const coins = percentOfMax(tryParseDecimal(originalQuantity), new Decimal(percent));
  const contractSize = new Decimal(multiplier);
  return positiveText(contractsToCoins(coinsToContracts(coins, contractSize), contractSize));
};

export const percentOfQuantity = (quantity: string, originalQuantity: string): number => {
  const [coins, originalCoins] = [tryParseDecimal(quantity), tryParseDecimal(originalQuantity)];
  if (!coins || !originalCoins?.gt(0)) return 0;
  return Math.min(100, coins.times(100).div(originalCoins).toNumber());
};

/** Text key of the reason why an order can't be sent. */
type Problem = 'trade_enterTriggerPrice' | 'trade_enterPrice' | 'trade_enterCount';

/** Returns the values to send, or the reason why they can't be sent. */
export function toOrderChange(
  order: ChangeableOrder,
  entry: OrderEntry,
  contract: Contract,
): OrderChange | Problem {
  const multiplier = new Decimal(contract.multiplier);
  const trigger = tryParseDecimal(entry.triggerPrice);
  if (isTriggerOrder(order) && !trigger?.gt(0)) return 'trade_enterTriggerPrice';
  if (!entry.atMarket && !tryParseDecimal(entry.price)?.gt(0)) return 'trade_enterPrice';
  const contracts = coinsToContracts(tryParseDecimal(entry.quantity), multiplier);
  const opensAtMarket = entry.atMarket && order.open === 'OPEN';
  const volume = orderVolume(contracts, opensAtMarket, multiplier, trigger);
  if (!volume?.gt(0)) return 'trade_enterCount';
  return {
    price: entry.atMarket ? null : entry.price,
    triggerPrice: isTriggerOrder(order) ? entry.triggerPrice : null,
    volume: volume.toString(),
  };
}
