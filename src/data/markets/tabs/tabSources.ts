import { MARKET_TYPES, type MarketSymbol, type MarketType, useSymbolTable } from '@/data/markets';
import { type Favourite, useFavourites } from '@/data/markets/favourites';
import { serverNowMs } from '@/net/http';
import { isRuleList, isWatchlist, marketsOf, type TabListConfig } from './TabListConfig';
import { type ListedSymbols, needsListedSymbols, type TabSymbols, tradableItems } from './tabItems';

export interface LoadableItems<Item = unknown> {
  readonly status: 'loading' | 'ready' | 'failed';
  readonly items: readonly Item[];
}

/**
 * Joins the items of the markets that the list shows. If a market isn't ready, returns its status.
 */
function joinMarkets<Item>(
  list: TabListConfig,
  sources: Readonly<Record<MarketType, LoadableItems<Item>>>,
) {
  const visibleSources = MARKET_TYPES.filter((market) => marketsOf(list).includes(market)).map(
    (market) => sources[market],
  );
  const notReady = visibleSources.find(({ status }) => status !== 'ready');
  return {
    status: notReady?.status ?? 'ready',
    items: visibleSources.flatMap(({ items }) => items),
  };
}

export function useListFavourites(list: TabListConfig): LoadableItems<Favourite> {
  const spot = useFavourites('spot');
  const future = useFavourites('future');
  return joinMarkets(list, {
    spot: { status: spot.status, items: spot.favourites },
    future: { status: future.status, items: future.favourites },
  });
}

/**
 * Returns all traded symbols if the list needs them because the exchange names none. On the home
 * page, this can be any list, depending on the exchange's response. `status` is `ready` if the list
 * doesn't need the symbols.
 */
export function useListedSymbols(
  list: TabListConfig,
  symbols: TabSymbols | undefined,
): ListedSymbols & Pick<LoadableItems, 'status'> {
  const tables = {
    spot: useSymbolTable('spot', (table) => table),
    future: useSymbolTable('future', (table) => table),
  };
  const isHome = list.page === 'home';
  // Favourites lists never show all traded symbols.
  const showsAllTraded = isHome
    ? symbols?.symbolList.length === 0
    : isRuleList(list) && !isWatchlist(list);
  const isNeeded =
    showsAllTraded || (isHome && symbols !== undefined && needsListedSymbols(symbols));
  const { status, items } = joinMarkets<MarketSymbol>(list, {
    spot: { status: tables.spot.status, items: [...tables.spot.bySymbol.values()] },
    future: { status: tables.future.status, items: [...tables.future.bySymbol.values()] },
  });
  return {
    status: isNeeded ? status : 'ready',
    items: showsAllTraded ? tradableItems(list, items, serverNowMs()) : [],
    isListed: ({ market, symbol }) => tables[market].bySymbol.has(symbol),
  };
}
