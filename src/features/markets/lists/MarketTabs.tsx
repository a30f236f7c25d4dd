/*
 * Shows the top-level tabs and remembers what is selected in them. One state holds the tab and a
 * child for each tab, so a tab that the user returns to still has its child. Both user choices and
 * requests from other pages end up in that state, and the later one wins.
 */
import { useState } from 'react';
import { findSelectedTab, type MarketTab, toTabOptions } from '@/data/markets/tabs';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import {
  type MarketListRequest,
  type SelectedTabs,
  selectedChildOf,
  tabsForList,
} from '../selectedTabs';
import { TradfiPage } from '../tradfi/TradfiPage';
import { ListPages } from './ListPages';

interface MarketTabsProps {
  readonly tabs: readonly MarketTab[];
  readonly request: MarketListRequest | null;
}

export function MarketTabs({ tabs, request }: MarketTabsProps) {
  const [selection, setSelection] = useState<SelectedTabs>({ tabId: undefined, childIds: {} });
  const [handledRequest, setHandledRequest] = useState<MarketListRequest | null>(null);
  // Setting state while rendering makes React render again at once, before the old tab could
  // appear. Storing the request first ends this after one repetition. Requests are compared by
  // reference, so a new object for the same list is applied again, even if the user has moved on
  // since.
  if (request !== handledRequest) {
    setHandledRequest(request);
    if (request?.list) setSelection(tabsForList(request.list, tabs, selection));
  }
  return (
    <Tabs
      tabs={toTabOptions(tabs)}
      value={String(findSelectedTab(tabs, selection.tabId)?.id)}
      onChange={(id) => setSelection({ ...selection, tabId: Number(id) })}
    >
      <TabBar kind="text" />
      <TabPages>
        {(id) => {
          // `Tabs` works with strings, while the tabs have numeric IDs, hence the conversions here
          // and in `onChange`.
          const tab = tabs.find((candidate) => String(candidate.id) === id);
          if (!tab) return null;
          const Page = tab.fixedType === 'TRADFI' ? TradfiPage : ListPages;
          return (
            <Page
              parent={tab}
              selected={selectedChildOf(tab, selection)}
              onChoose={(child) =>
                setSelection((last) => ({
                  ...last,
                  childIds: { ...last.childIds, [tab.id]: child },
                }))
              }
            />
          );
        }}
      </TabPages>
    </Tabs>
  );
}
