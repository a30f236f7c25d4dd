import { MARKET_TYPES, type MarketSymbol, type MarketType, useSymbolTable } from '@/data/markets';
import { type Favourite, useFavourites } from '@/data/markets/favourites';
import { serverNowMs } from '@/net/http';
import { isRuleList, marketsOf, type TabList } from './TabList';
import { ruleItems, type TabItem } from './tabItems';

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

/** What a list is made of that the exchange names no symbols for. */
export function useTradedItems(list: TabList): Source<TabItem> {
  const spot = useSymbolTable('spot', (table) => table);
  const future = useSymbolTable('future', (table) => table);
  if (!isRuleList(list)) return { status: 'ready', items: [] };
  const { status, items } = joined<MarketSymbol>(list, {
    spot: { status: spot.status, items: [...spot.bySymbol.values()] },
    future: { status: future.status, items: [...future.bySymbol.values()] },
  });
  return { status, items: ruleItems(list, items, serverNowMs()) };
}
