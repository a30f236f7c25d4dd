import { LiveStore, useLiveValue } from '@/data/live';
import { decimalText, integer, lenientList, record, text } from '@/lib/read';
import type { MarketType } from './MarketType';
import { followSymbol } from './marketSources';

/** Public trade, as displayed in the list of latest trades. */
export interface Deal {
  /** React key. The `id` that the exchange sends is only the time in seconds. */
  readonly id: number;
  /** In milliseconds. */
  readonly time: number;
  readonly isBuy: boolean;
  readonly price: string;
  /** As the exchange sends it: for contracts, the number of contracts. */
  readonly quantity: string;
}

/** Number of trades that the exchange sends when the channel is subscribed to. */
const MAX_DEALS = 100;
/**
 * Number of symbols whose trades stay cached, so that a user who goes back sees them immediately.
 */
const MAX_CACHED_SYMBOLS = 2;

const readDeals = lenientList(
  record({ id: integer, side: text, price: decimalText, vol: decimalText }),
);

let lastId = 0;

/** Parses a list of trades. The newest comes first, so it gets the highest ID. */
function readDealList(tick: unknown): Deal[] {
  const records = readDeals(tick ?? []);
  lastId += records.length;
  return records.map(({ id: seconds, side, price, vol }, index) => ({
    id: lastId - index,
    time: seconds * 1000,
    isBuy: side.toLowerCase() === 'buy',
    price,
    quantity: vol,
  }));
}

/** Creates the store of latest trades by symbol, newest first. */
function createDealStore(market: MarketType) {
  const store: LiveStore<readonly Deal[]> = new LiveStore(
    (symbol, publish) =>
      followSymbol({ market, symbol }, 'deals', ({ eventResp, tick }) => {
        const deals = readDealList(tick);
        // The first message after subscribing repeats trades from before a reconnect, so it
        // replaces the list.
        const earlier = eventResp ? [] : (store.get(symbol) ?? []);
        publish([...deals, ...earlier].slice(0, MAX_DEALS));
      }),
    { maxCached: MAX_CACHED_SYMBOLS },
  );
  return store;
}

export const latestDeals = { spot: createDealStore('spot'), future: createDealStore('future') };

/**
 * Returns the last hundred trades of a symbol, newest first, updated at most once per animation
 * frame. Undefined until they are loaded.
 */
export const useLatestDeals = (market: MarketType, symbol: string): readonly Deal[] | undefined =>
  useLiveValue(latestDeals[market], symbol);
