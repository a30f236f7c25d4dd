import type { SymbolRef } from '@/data/markets';
import { useFavouriteGroup } from '@/data/markets/favourites';
import { loadReactQuery } from '@/net/http';
import { lazyComponent } from '@/ui-kit/lazyComponent';

/**
 * Loaded on demand, as the first screen rarely needs it: few of its symbols are favourites, and
 * users who aren't signed in have none.
 */
const GroupStar = lazyComponent(async () => {
  await loadReactQuery();
  return (await import('./GroupStar')).GroupStar;
});

/**
 * Small star next to a favourite, in the colour of its group. Renders nothing for other symbols.
 */
export function FavouriteMark({ market, symbol }: SymbolRef) {
  const group = useFavouriteGroup(market, symbol);
  return group > 0 && <GroupStar market={market} group={group} size={12} />;
}
