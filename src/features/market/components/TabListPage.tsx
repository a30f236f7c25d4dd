/*
 * Loads one list and picks what to show for it: a sign-in prompt, recommendations, or the items
 * with pull-to-refresh. The loaded state is handed down, so the item components need not load the
 * list themselves.
 */
import { isWatchlist, type TabList, useTabList } from '@/data/marketTabs';
import { push } from '@/navigation';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { NewListings } from '@/views/market';
import { FavouriteItems } from '../favourites/FavouriteItems';
import { Recommendations } from '../favourites/Recommendations';
import { ItemList } from './ItemList';
import { openChart } from './openChart';

/** One list of the market screen, whatever it is made of. */
export function TabListPage({ list }: { readonly list: TabList }) {
  const state = useTabList(list);
  if (state.status === 'guest') {
    return (
      <div className="py-12">
        <SignInPrompt message={list.loginTip} onSignIn={() => push('/login')} />
      </div>
    );
  }
  // Comes before the choice of `Items`, so recommendations replace the watchlist and have no
  // pull-to-refresh.
  if (state.isRecommended) return <Recommendations items={state.items} />;
  const Items = isWatchlist(list) ? FavouriteItems : ItemList;
  // Each scope other than 'SPOT' counts as futures here; only the new listings use this value.
  const market = list.scope === 'SPOT' ? 'spot' : 'future';
  return (
    <PullToRefresh onRefresh={state.reload}>
      {list.ruleType === 'NEWEST' && (
        <NewListings
          market={market}
          quote={list.quoteCoin}
          onChoose={(symbol) => openChart({ market, symbol })}
        />
      )}
      <Items list={list} state={state} />
    </PullToRefresh>
  );
}
