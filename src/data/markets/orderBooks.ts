import { LiveStore, useLiveValue } from '@/data/live';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { decimalText, optional, type Reader, record } from '@/lib/read';
import type { MarketType } from './MarketType';
import { followWithStaleness } from './marketSources';

/**
 * Price and quantity as the exchange sends them. The quantity of a contract is a number of
 * contracts.
 */
export type OrderBookLevel = readonly [price: string, quantity: string];

function readLevelOrSkip(value: unknown): OrderBookLevel[] {
  try {
    const [price, rawQuantity] = value as unknown[];
    const quantity = decimalText(rawQuantity);
    return /[1-9]/.test(quantity) ? [[decimalText(price), quantity]] : [];
  } catch {
    // Skip the level. Reading its price as 0 would make it the best ask.
    return [];
  }
}

const readSide: Reader<readonly OrderBookLevel[]> = (value) =>
  (value as unknown[]).flatMap(readLevelOrSkip);

/**
 * Visible part of an order book, merged to one price step. The best price of each side comes first.
 */
export interface OrderBook {
  readonly asks: readonly OrderBookLevel[];
  readonly bids: readonly OrderBookLevel[];
}

const side = optional(readSide);
const readSides = record({ asks: side, bids: side, buys: side });

/**
 * Reads an order book. A side without orders may be missing, and some books of contracts call the
 * bids "buys".
 */
export const readOrderBook: Reader<OrderBook> = (value) => {
  const { asks, buys, bids } = readSides(value);
  return { asks: asks ?? [], bids: bids ?? buys ?? [] };
};

/** Sorts both sides, best price first. The exchange sends the levels of contracts in any order. */
export const sortLevels = ({ asks, bids }: OrderBook): OrderBook => {
  const byPrice = ([one]: OrderBookLevel, [other]: OrderBookLevel) => Number(one) - Number(other);
  return { asks: asks.toSorted(byPrice), bids: bids.toSorted((one, other) => byPrice(other, one)) };
};

/** Rounds a price down to a multiple of the step. */
const roundDown = (price: string, step: Decimal) => {
  const value = toDecimalOrZero(price);
  return value.minus(value.mod(step));
};

/**
 * Merges levels if the price step is 1, 10 … For contracts, the exchange usually sends these levels
 * unmerged.
 */
export function mergeLevels({ asks, bids }: OrderBook, step: string): OrderBook {
  const stepSize = toDecimalOrZero(step);
  if (step.includes('.') || stepSize.isZero()) return { asks, bids };
  const merge = (levels: readonly OrderBookLevel[]) => {
    const merged = new Map<string, Decimal>();
    for (const [price, quantity] of levels) {
      const group = roundDown(price, stepSize).toFixed();
      merged.set(group, (merged.get(group) ?? new Decimal(0)).plus(quantity));
    }
    return [...merged].map(([price, quantity]) => [price, quantity.toFixed()] as const);
  };
  return { asks: merge(asks), bids: merge(bids) };
}

const hasFraction = ([price]: OrderBookLevel) => /\.\d*[1-9]/.test(price);

/**
 * Returns the best ask and bid of a book as it was sent. At whole steps, the exchange may already
 * have merged the levels of a contract: then no price has decimals, and the best prices are
 * unknown.
 */
export function bestPrices({ asks, bids }: OrderBook, step: string, decimals: number | undefined) {
  const isMerged =
    !step.includes('.') && Boolean(decimals) && ![...asks, ...bids].some(hasFraction);
  return isMerged ? {} : { ask: asks[0]?.[0], bid: bids[0]?.[0] };
}

/** Number of order books that stay cached, so that a user who goes back sees them immediately. */
const MAX_CACHED_BOOKS = 4;

/** Returns the key of an order book, from symbol and price step: "BTCUSDT 0.01". */
export const orderBookKey = (symbol: string, step: string) => step && `${symbol} ${step}`;

interface MergedOrderBook extends OrderBook {
  /** Book before the app has merged its levels. */
  readonly unmerged: OrderBook;
  /**
   * False if the book may be stale. It can still be displayed, but orders must not be based on it.
   */
  readonly isLive: boolean;
}

/** Creates the store of a market's order books. Each stream message contains the whole book. */
function createOrderBookStore(market: MarketType) {
  const books: LiveStore<MergedOrderBook> = new LiveStore(
    (key, publish) => {
      const [symbol = '', step] = key.split(' ');
      if (!step) return () => {};
      return followWithStaleness({ market, symbol }, `depth_${step}`, {
        onFrame: ({ tick, data }) => {
          const received = readOrderBook(tick ?? data);
          const unmerged = market === 'future' ? sortLevels(received) : received;
          const book = market === 'future' ? mergeLevels(unmerged, step) : unmerged;
          publish({ ...book, unmerged, isLive: true });
        },
        markStale: () => {
          const last = books.get(key);
          if (last) publish({ ...last, isLive: false });
        },
      });
    },
    { maxCached: MAX_CACHED_BOOKS },
  );
  return books;
}

export const orderBooks = {
  spot: createOrderBookStore('spot'),
  future: createOrderBookStore('future'),
};

/**
 * Returns the order book at one of the symbol's price steps (`depthSteps`), updated at most once
 * per animation frame. Undefined until it is loaded, and if `step` is empty.
 */
export const useOrderBook = (
  market: MarketType,
  symbol: string,
  step: string,
): MergedOrderBook | undefined => useLiveValue(orderBooks[market], orderBookKey(symbol, step));

/**
 * Formats a price with the decimals of a price step. Steps of 1, 10 … round it down to a multiple.
 */
export function formatPriceToStep(price: string, step: string): string {
  const decimals = step.split('.')[1]?.length ?? 0;
  const stepSize = toDecimalOrZero(step);
  if (decimals > 0 || stepSize.isZero()) return formatDecimal(price, decimals);
  return formatDecimal(roundDown(price, stepSize), 0);
}
