import { Pencil } from 'lucide-react';
import { isWatchlist, type TabList, tabListOf, useTabList } from '@/data/markets/tabs';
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
import { type ChildTabs, childTabs, childWithId } from './ChildTabs';
import { ItemList } from './ItemList';

/** The lists of one tab, side by side. */
export function ListPages(children: ChildTabs) {
  const { parent, shown } = children;
  if (parent.children.length === 0) return <TabListPage list={tabListOf(parent)} />;
  return (
    <div className="flex h-full flex-col">
      <Tabs {...childTabs(children)}>
        <TabBar
          kind="pill"
          size="small"
          trailing={isWatchlist(tabListOf(parent, shown)) && <EditButton />}
        />
        <TabPages>
          {(id) => <TabListPage list={tabListOf(parent, childWithId(parent, id))} />}
        </TabPages>
      </Tabs>
    </div>
  );
}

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

/** One list of the market screen, whatever it is made of. */
function TabListPage({ list }: { readonly list: TabList }) {
  const state = useTabList(list);
  if (state.status === 'guest') {
    return (
      <div className="py-12">
        <SignInPrompt message={list.loginTip} onSignIn={() => push('/login')} />
      </div>
    );
  }
  if (state.isRecommended) return <Recommendations items={state.items} />;
  const Items = isWatchlist(list) ? FavouriteItems : ItemList;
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
