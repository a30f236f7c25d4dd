import { MARKET_TYPES, type MarketSymbol, type MarketType, useSymbolTable } from '@/data/markets';
import { type Favourite, useFavourites } from '@/data/markets/favourites';
import { serverNowMs } from '@/net/http';
import { isRuleList, isWatchlist, marketsOf, type TabList } from './TabList';
import { mayHide, ruleItems, type TabSymbols, type Traded } from './tabItems';

export interface Source<Item = unknown> {
  readonly status: 'loading' | 'ready' | 'failed';
  readonly items: readonly Item[];
}

/** Those of the markets that the list shows, one after the other. */
function joined<Item>(list: TabList, sources: Readonly<Record<MarketType, Source<Item>>>) {
  const shown = MARKET_TYPES.filter((market) => marketsOf(list).includes(market)).map(
    (market) => sources[market],
  );
  const unready = shown.find(({ status }) => status !== 'ready');
  return { status: unready?.status ?? 'ready', items: shown.flatMap(({ items }) => items) };
}

export function useListFavourites(list: TabList): Source<Favourite> {
  const spot = useFavourites('spot');
  const future = useFavourites('future');
  return joined(list, {
    spot: { status: spot.status, items: spot.favourites },
    future: { status: future.status, items: future.favourites },
  });
}

/**
 * What a list is made of that the exchange names no symbols for. The home page has such lists of every
 * kind: only the exchange's answer tells. The status is that of what the list can't do without.
 */
export function useTraded(
  list: TabList,
  symbols: TabSymbols | undefined,
): Traded & Pick<Source, 'status'> {
  const tables = {
    spot: useSymbolTable('spot', (table) => table),
    future: useSymbolTable('future', (table) => table),
  };
  const isHome = list.page === 'home';
  // Nobody wants everything that is traded for their favourites.
  const isMade = isHome ? symbols?.symbolList.length === 0 : isRuleList(list) && !isWatchlist(list);
  const isNeeded = isMade || (isHome && symbols !== undefined && mayHide(symbols));
  const { status, items } = joined<MarketSymbol>(list, {
    spot: { status: tables.spot.status, items: [...tables.spot.bySymbol.values()] },
    future: { status: tables.future.status, items: [...tables.future.bySymbol.values()] },
  });
  return {
    status: isNeeded ? status : 'ready',
    items: isMade ? ruleItems(list, items, serverNowMs()) : [],
    isListed: ({ market, symbol }) => tables[market].bySymbol.has(symbol),
  };
}
