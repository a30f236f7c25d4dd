/*
 * Displays the lists of one tab, and picks the view that suits each list. `ListPages` makes a
 * swipeable page for each child, or a single page if there are none; both end in `TabListPage`,
 * which loads the list's state and hands it to the chosen view. The selected child comes from the
 * parent component, and choosing another is reported back to it.
 */
import { Pencil } from 'lucide-react';
import { isWatchlist, type TabListConfig, toTabListConfig, useTabList } from '@/data/markets/tabs';
import { push } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { NewListings, openChart } from '@/views/markets';
import { FavouriteItems } from '../favourites/FavouriteItems';
import { Recommendations } from '../favourites/Recommendations';
import { type ChildTabs, childTabsProps, childWithId } from './ChildTabs';
import { ItemList } from './ItemList';

/** All lists of one tab. The user can swipe between them. */
export function ListPages(props: ChildTabs) {
  const { parent, selected } = props;
  // A tab without children is a list itself, so it needs no bar of child tabs.
  if (parent.children.length === 0) return <TabListPage list={toTabListConfig(parent)} />;
  return (
    <div className="flex h-full flex-col">
      <Tabs {...childTabsProps(props)}>
        <TabBar
          kind="pill"
          size="small"
          trailing={isWatchlist(toTabListConfig(parent, selected)) && <EditButton />}
        />
        <TabPages>
          {(id) => <TabListPage list={toTabListConfig(parent, childWithId(parent, id))} />}
        </TabPages>
      </Tabs>
    </div>
  );
}

/**
 * Shown beside the child tabs while the selected one is a watchlist. Guests don't get it.
 */
function EditButton() {
  const t = useText();
  if (!useIsSignedIn()) return null;
  return (
    <IconButton
      icon={Pencil}
      label={t('market_editOptional')}
      onClick={() => push('/marketCollectionsEditScreen')}
      className="me-3 text-secondary"
    />
  );
}

/** One list of the market page: favourites, recommendations or any other. */
function TabListPage({ list }: { readonly list: TabListConfig }) {
  // Loaded once here and passed down, so the reload by pulling and the rows share one state. The
  // order of the checks matters: guests get the sign-in prompt before recommendations or rows are
  // considered.
  const state = useTabList(list);
  if (state.status === 'guest') {
    return (
      <div className="py-12">
        <SignInPrompt message={list.loginTip} onSignIn={() => push('/login')} />
      </div>
    );
  }
  if (state.isRecommended) return <Recommendations items={state.items} />;
  // Both components take the same props, so the choice can be made once, outside the JSX.
  const Items = isWatchlist(list) ? FavouriteItems : ItemList;
  // Any scope but `SPOT` counts as futures here, even an empty one.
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
