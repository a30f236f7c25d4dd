/*
 * Shows the favourites in a list, with a bar of colour filters above if they share one market. The
 * colour comes from a separate source, the favourites of that market, and is joined to the items
 * by symbol. An empty watchlist gets a button to add favourites instead.
 */
import type { MarketType } from '@/data/markets';
import { useColourFilter, useFavourites } from '@/data/markets/favourites';
import type { TabItem } from '@/data/markets/tabs';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { ItemList, type ItemListProps } from '../lists/ItemList';
import { ColourFilterBar } from './ColourFilterBar';

/** Returns the market of all items, or null if they are mixed or there are none. */
function marketOf(items: readonly TabItem[]): MarketType | null {
  // Without items this is undefined, which becomes null below; one spot item among futures also
  // gives null.
  const market = items[0]?.market;
  return market && items.every((item) => item.market === market) ? market : null;
}

/** The user's favourites. If all are from the same market, they can be filtered by colour. */
export function FavouriteItems({ list, state }: ItemListProps) {
  const t = useText();
  const market = marketOf(state.items);
  // Hooks cannot be skipped, so 'spot' fills in when there is no common market. Both results then
  // go unused, as the function returns before the filter.
  const { favourites } = useFavourites(market ?? 'spot');
  const selectedGroup = useColourFilter(market ?? 'spot');
  // Waits for 'ready', so a list that is still loading is not taken for an empty one.
  if (state.status === 'ready' && state.items.length === 0) {
    return (
      <EmptyState
        picture="star"
        text={list.emptyTip || undefined}
        className="py-15"
        action={
          <Button
            size="small"
            fit="loose"
            label={t('market_addOptional')}
            onClick={() => push('/marketCollectionsEditScreen')}
          />
        }
      />
    );
  }
  if (!market) return <ItemList list={list} state={state} />;
  // Comparing symbols is enough, because all items here are from the same market.
  const isInSelectedGroup = (item: TabItem) =>
    favourites.some(({ symbol, group }) => symbol === item.symbol && group === selectedGroup);
  const showsAll = selectedGroup === 0;
  const items = showsAll ? state.items : state.items.filter(isInSelectedGroup);
  // Only `items` is replaced; the rest of the state reaches the list unchanged.
  return (
    <>
      <ColourFilterBar market={market} />
      <ItemList list={list} state={{ ...state, items }} />
    </>
  );
}
