import { LiveStore, useLiveValue } from '@/data/live';
import { decimalText, integer, lenientList, record, text } from '@/lib/read';
import type { MarketType } from './MarketType';
import { followSymbol } from './marketSources';

/** Something that was traded. */
export interface Deal {
  /** Tells apart what the exchange doesn't number: for keys of rows. */
  readonly id: number;
  /** In milliseconds. */
  readonly time: number;
  readonly isBuy: boolean;
  readonly price: string;
  /** As sent: a contract's quantity counts contracts. */
  readonly quantity: string;
}

/** As many as come with the answer to a subscription. */
const MOST_DEALS = 100;
/** Enough to find the last deals of a page that is returned to. */
const KEPT = 2;

const readDeals = lenientList(
  record({ id: integer, side: text, price: decimalText, vol: decimalText }),
);

let lastId = 0;

/** The newest comes first, so it gets the highest id. */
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

/** By symbol, the newest deal first. */
function dealsOf(market: MarketType) {
  const store: LiveStore<readonly Deal[]> = new LiveStore(
    (symbol, publish) =>
      followSymbol({ market, symbol }, 'deals', ({ eventResp, tick }) => {
        const deals = readDealList(tick);
        // The answer to a subscription repeats what was known before the connection was lost.
        const earlier = eventResp ? [] : (store.get(symbol) ?? []);
        publish([...deals, ...earlier].slice(0, MOST_DEALS));
      }),
    { kept: KEPT },
  );
  return store;
}

export const latestDeals = { spot: dealsOf('spot'), future: dealsOf('future') };

/**
 * The latest hundred deals of a symbol, the newest first: a new list at most once per animation
 * frame. Undefined until the first has come.
 */
export const useLatestDeals = (market: MarketType, symbol: string): readonly Deal[] | undefined =>
  useLiveValue(latestDeals[market], symbol);
