import { LiveStore, useLiveValue } from '@/data/live';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { decimalText, optional, type Reader, record } from '@/lib/read';
import type { MarketType } from './MarketType';
import { followPresent } from './marketSources';

/** Price and quantity, as sent: a contract's quantity counts contracts. */
export type OrderBookLevel = readonly [price: string, quantity: string];

function readLevel(value: unknown): OrderBookLevel[] {
  try {
    const [price, sent] = value as unknown[];
    const quantity = decimalText(sent);
    return /[1-9]/.test(quantity) ? [[decimalText(price), quantity]] : [];
  } catch {
    // A price of 0 in its place would be the best offer of all.
    return [];
  }
}

const readSide: Reader<readonly OrderBookLevel[]> = (value) =>
  (value as unknown[]).flatMap(readLevel);

/** All that can be seen of a book, merged to one price step. The best price of each side comes first. */
export interface OrderBook {
  readonly asks: readonly OrderBookLevel[];
  readonly bids: readonly OrderBookLevel[];
}

const side = optional(readSide);
const readSides = record({ asks: side, bids: side, buys: side });

/** A side without offers may be left out. Some books of contracts say "buys" for the bids. */
export const readOrderBook: Reader<OrderBook> = (value) => {
  const { asks, buys, bids } = readSides(value);
  return { asks: asks ?? [], bids: bids ?? buys ?? [] };
};

/** Books of contracts have their levels in any order. */
export const sortLevels = ({ asks, bids }: OrderBook): OrderBook => {
  const upwards = ([one]: OrderBookLevel, [other]: OrderBookLevel) => Number(one) - Number(other);
  return { asks: asks.toSorted(upwards), bids: bids.toSorted((one, other) => upwards(other, one)) };
};

/** The multiple of a step that a price lies on or above. */
const roundDown = (price: string, step: Decimal) => {
  const value = toDecimalOrZero(price);
  return value.minus(value.mod(step));
};

/** Levels that a step of 1, 10 … makes one: books of contracts still have them apart. */
export function mergeLevels({ asks, bids }: OrderBook, step: string): OrderBook {
  const size = toDecimalOrZero(step);
  if (step.includes('.') || size.isZero()) return { asks, bids };
  const merge = (levels: readonly OrderBookLevel[]) => {
    const merged = new Map<string, Decimal>();
    for (const [price, quantity] of levels) {
      const group = roundDown(price, size).toFixed();
      merged.set(group, (merged.get(group) ?? new Decimal(0)).plus(quantity));
    }
    return [...merged].map(([price, quantity]) => [price, quantity.toFixed()] as const);
  };
  return { asks: merge(asks), bids: merge(bids) };
}

const hasFraction = ([price]: OrderBookLevel) => /\.\d*[1-9]/.test(price);

/**
 * What can be bought and sold at now, from a book as it was sent. At a whole step the exchange may have merged
 * a contract's levels itself: then no price has its decimals, and the best ones aren't known.
 */
export function bestPrices({ asks, bids }: OrderBook, step: string, decimals: number | undefined) {
  const isMerged =
    !step.includes('.') && Boolean(decimals) && ![...asks, ...bids].some(hasFraction);
  return isMerged ? {} : { ask: asks[0]?.[0], bid: bids[0]?.[0] };
}

/** Enough to find the last books of a page that is returned to. */
const KEPT = 4;

/** One for each symbol and price step: "BTCUSDT 0.01". */
export const orderBookKey = (symbol: string, step: string) => step && `${symbol} ${step}`;

interface KnownBook extends OrderBook {
  /** The same before the app has merged anything. */
  readonly sent: OrderBook;
  /** False for what is known from earlier: good to look at, but nobody should order by that. */
  readonly isLive: boolean;
}

/** Every frame holds the whole book. */
function booksOf(market: MarketType) {
  const books: LiveStore<KnownBook> = new LiveStore(
    (key, publish) => {
      const [symbol = '', step] = key.split(' ');
      if (!step) return () => {};
      return followPresent({ market, symbol }, `depth_${step}`, {
        onFrame: ({ tick, data }) => {
          const received = readOrderBook(tick ?? data);
          const sent = market === 'future' ? sortLevels(received) : received;
          const book = market === 'future' ? mergeLevels(sent, step) : sent;
          publish({ ...book, sent, isLive: true });
        },
        markOld: () => {
          const last = books.get(key);
          if (last) publish({ ...last, isLive: false });
        },
      });
    },
    { kept: KEPT },
  );
  return books;
}

export const orderBooks = { spot: booksOf('spot'), future: booksOf('future') };

/**
 * The live order book at one of the symbol's price steps (`useSymbol(…)?.depthSteps`): a new one at most once
 * per animation frame. Undefined until the first has come, and for an empty step.
 */
export const useOrderBook = (
  market: MarketType,
  symbol: string,
  step: string,
): KnownBook | undefined => useLiveValue(orderBooks[market], orderBookKey(symbol, step));

/** A price with the decimals of a price step; steps of 1, 10 … round it down to their multiple. */
export function formatPriceToStep(price: string, step: string): string {
  const decimals = step.split('.')[1]?.length ?? 0;
  const size = toDecimalOrZero(step);
  if (decimals > 0 || size.isZero()) return formatDecimal(price, decimals);
  return formatDecimal(roundDown(price, size), 0);
}
