/*
 * Shows the lists of a tab as pages under a row of pills. The row and the pages share the tab
 * state from `childTabs`, and each page turns its id back into a child, then into a list.
 */
import { Pencil } from 'lucide-react';
import { isWatchlist, tabListOf } from '@/data/marketTabs';
import { push } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { type ChildTabs, childTabs, childWithId } from './ChildTabs';
import { TabListPage } from './TabListPage';

/** The lists of one tab, side by side. */
export function ListPages(children: ChildTabs) {
  const { parent, shown } = children;
  // A tab without children is a list itself, so it gets no row of pills.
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

/**
 * Shown beside the pills only while the displayed child is a watchlist, and then only to signed-in
 * users.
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
