import type { Listed } from '@/data/markets';
import { useFavourite } from '@/data/markets/favourites';
import { loadQueries } from '@/net/http';
import { lazyExtra } from '@/ui-kit/lazyExtra';

/** Guests have no favourites, and most of the first screen's rows are none. */
const GroupStar = lazyExtra(async () => {
  await loadQueries();
  return (await import('./GroupStar')).GroupStar;
});

/** The little star of a favourite, in the colour of its group. */
export function ColourMark({ market, symbol }: Listed) {
  const group = useFavourite(market, symbol);
  return group > 0 && <GroupStar market={market} group={group} size={12} />;
}
