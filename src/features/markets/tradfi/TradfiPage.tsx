import { type TabList, tabListKey, tabListOf, useTabList, usualSort } from '@/data/markets/tabs';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { SortHeader } from '@/views/markets';
import { type ChildTabs, childTabs, childWithId } from '../lists/ChildTabs';
import { ItemRows } from '../lists/ItemList';
import { TopStrip } from './TopStrip';
import { TradfiSummary } from './TradfiSummary';

/** Stocks and indices: the board scrolls away, the tabs stay above the rows. */
export function TradfiPage(children: ChildTabs) {
  const { parent, shown } = children;
  const { tradfiConfig: config } = parent;
  const list = tabListOf(parent, shown);
  const header = <SortHeader listKey={tabListKey(list)} usual={usualSort(list)} />;
  return (
    <div className="page-scroller h-full overflow-y-auto overscroll-y-contain pb-[max(16px,var(--inset-bottom))]">
      {config && (
        <div className="px-4 pt-3 pb-2">
          {config.statusEnabled === 1 && <TradfiSummary tab={parent} config={config} />}
          <TopStrip tab={parent} config={config} />
        </div>
      )}
      {parent.children.length === 0 ? (
        <>
          <div className="sticky top-0 z-1 bg-page">{header}</div>
          <TradfiRows list={list} />
        </>
      ) : (
        <Tabs {...childTabs(children)}>
          <div className="sticky top-0 z-1 bg-page pt-2">
            <TabBar kind="segmented" size="mini" />
            {header}
          </div>
          <TabPages>
            {(id) => <TradfiRows list={tabListOf(parent, childWithId(parent, id))} />}
          </TabPages>
        </Tabs>
      )}
    </div>
  );
}

const TradfiRows = ({ list }: { readonly list: TabList }) => (
  <ItemRows list={list} state={useTabList(list)} />
);
