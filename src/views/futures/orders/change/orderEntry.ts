import type { Contract } from '@/data/futures/account';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
  type OrderChange,
  OrderCode,
} from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import {
  coinsIn,
  contractsIn,
  contractsOfValue,
  type Figure,
  orderVolume,
  shareOfMost,
} from '@/lib/futures';

/** An order as the sheet that changes it has it. Numbers are plain decimal texts. */
export interface OrderEntry {
  /** Empty where the order has none. */
  readonly triggerPrice: string;
  readonly price: string;
  readonly atMarket: boolean;
  /** In coins. */
  readonly quantity: string;
}

type Changeable = FuturesOrder | FuturesTriggerOrder;

const plain = (value: Figure | undefined) => (value?.gt(0) ? value.toString() : '');

const isAtMarket = (order: Changeable): order is FuturesTriggerOrder =>
  isTriggerOrder(order) && order.type === OrderCode.market;

/** What the order is for now, in coins. At market one that opens names its value. */
function quantityOf(order: Changeable, contract: Contract): Figure {
  const multiplier = new Decimal(contract.multiplier);
  const volume = tryParseDecimal(order.volume);
  const contracts =
    isAtMarket(order) && order.open === 'OPEN'
      ? contractsOfValue(volume, multiplier, tryParseDecimal(order.triggerPrice))
      : volume;
  return coinsIn(contracts, multiplier);
}

/** Some call a plan without a price a limit order, and name its contracts. */
const hasNoPrice = (order: Changeable): boolean =>
  isTriggerOrder(order) && tryParseDecimal(order.price)?.isZero() === true;

export const entryOf = (order: Changeable, contract: Contract): OrderEntry => ({
  triggerPrice: isTriggerOrder(order) ? plain(tryParseDecimal(order.triggerPrice)) : '',
  price: plain(tryParseDecimal(order.price)),
  atMarket: isAtMarket(order) || hasNoPrice(order),
  quantity: plain(quantityOf(order, contract)),
});

export const isChanged = (one: OrderEntry, other: OrderEntry) =>
  one.atMarket !== other.atMarket ||
  one.triggerPrice !== other.triggerPrice ||
  one.quantity !== other.quantity ||
  (!one.atMarket && one.price !== other.price);

/** A part of the order as it was, in whole contracts. */
export const partOf = (whole: string, percent: number, { multiplier }: Contract): string => {
  const coins = shareOfMost(tryParseDecimal(whole), new Decimal(percent));
  const size = new Decimal(multiplier);
  return plain(coinsIn(contractsIn(coins, size), size));
};

export const percentOf = (quantity: string, whole: string): number => {
  const [part, all] = [tryParseDecimal(quantity), tryParseDecimal(whole)];
  if (!part || !all?.gt(0)) return 0;
  return Math.min(100, part.times(100).div(all).toNumber());
};

/** What keeps an order from leaving; the key of the sentence that says so. */
type Problem = 'trade_enterTriggerPrice' | 'trade_enterPrice' | 'trade_enterCount';

/** What is sent; or what is missing. */
export function changeOf(
  order: Changeable,
  entry: OrderEntry,
  contract: Contract,
): OrderChange | Problem {
  const multiplier = new Decimal(contract.multiplier);
  const trigger = tryParseDecimal(entry.triggerPrice);
  if (isTriggerOrder(order) && !trigger?.gt(0)) return 'trade_enterTriggerPrice';
  if (!entry.atMarket && !tryParseDecimal(entry.price)?.gt(0)) return 'trade_enterPrice';
  const contracts = contractsIn(tryParseDecimal(entry.quantity), multiplier);
  const opensAtMarket = entry.atMarket && order.open === 'OPEN';
  const volume = orderVolume(contracts, opensAtMarket, multiplier, trigger);
  if (!volume?.gt(0)) return 'trade_enterCount';
  return {
    price: entry.atMarket ? null : entry.price,
    triggerPrice: isTriggerOrder(order) ? entry.triggerPrice : null,
    volume: volume.toString(),
  };
}
