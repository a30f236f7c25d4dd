/*
 * Puts an optional summary and the strip of top symbols above the rows of a tab, all in one
 * scrolling element. `ChildTabs` supplies the selected child and receives the user's choice, as
 * for other market tabs. The sort header and the rows are built separately, and are connected by
 * the list they are given.
 */
import {
  defaultTabSort,
  type TabListConfig,
  tabListKey,
  toTabListConfig,
  useTabList,
} from '@/data/markets/tabs';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { SortHeader } from '@/views/markets';
import { type ChildTabs, childTabsProps, childWithId } from '../lists/ChildTabs';
import { ItemRows } from '../lists/ItemList';
import { TopSymbolStrip } from './TopSymbolStrip';
import { TradfiSummary } from './TradfiSummary';

/** Stocks and indices. The summary scrolls away, while tabs and column titles stay at the top. */
export function TradfiPage(props: ChildTabs) {
  const { parent, selected } = props;
  const { tradfiConfig: config } = parent;
  // Follows the selected child, because the single header sorts whichever list is displayed. Each
  // page below builds its own list from its ID.
  const list = toTabListConfig(parent, selected);
  // Used in both branches below. With child tabs it shares their sticky block, so it needs no
  // offset for the height of the tab bar.
  const header = <SortHeader listKey={tabListKey(list)} defaultSort={defaultTabSort(list)} />;
  return (
    <div className="page-scroller h-full overflow-y-auto overscroll-y-contain pb-[max(16px,var(--inset-bottom))]">
      {config && (
        <div className="px-4 pt-3 pb-2">
          {config.statusEnabled === 1 && <TradfiSummary tab={parent} config={config} />}
          <TopSymbolStrip tab={parent} config={config} />
        </div>
      )}
      {parent.children.length === 0 ? (
        <>
          <div className="sticky top-0 z-1 bg-page">{header}</div>
          <TradfiRows list={list} />
        </>
      ) : (
        <Tabs {...childTabsProps(props)}>
          <div className="sticky top-0 z-1 bg-page pt-2">
            <TabBar kind="segmented" size="mini" />
            {header}
          </div>
          <TabPages>
            {(id) => <TradfiRows list={toTabListConfig(parent, childWithId(parent, id))} />}
          </TabPages>
        </Tabs>
      )}
    </div>
  );
}

/**
 * A component rather than inline code, because `useTabList` is a hook and can't be called in the
 * render function of `TabPages`. Each page thus has its own state.
 */
const TradfiRows = ({ list }: { readonly list: TabListConfig }) => (
  <ItemRows list={list} state={useTabList(list)} />
);
