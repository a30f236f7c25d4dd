/*
 * Renders a market list as virtual rows, with a skeleton while it loads and a text when it is
 * empty. `ItemList` adds a sticky sort header, while `ItemRows` can be used alone where the header
 * is placed elsewhere. Rows appear in the order of `state.items`; nothing is sorted here.
 */
import {
  defaultTabSort,
  itemKey,
  type TabListConfig,
  type TabListState,
  tabListKey,
} from '@/data/markets/tabs';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { MarketRow, marketRowSize, openChart, SortHeader } from '@/views/markets';

export interface ItemListProps {
  readonly list: TabListConfig;
  readonly state: TabListState;
}

/** Rows of a list, below column titles that sort them. */
export const ItemList = ({ list, state }: ItemListProps) => (
  <>
    <div className="sticky top-0 z-1 bg-page">
      <SortHeader listKey={tabListKey(list)} defaultSort={defaultTabSort(list)} />
    </div>
    <ItemRows list={list} state={state} />
  </>
);

/**
 * Passes `guest` on as `ready`, so guests see the items or the empty text; a page that wants them
 * to sign in must check that before. `||` also turns an empty `emptyTip` into undefined, which
 * `??` would not.
 */
export const ItemRows = ({ list, state: { status, items, reload } }: ItemListProps) => (
  <LoadState
    of={{ status: status === 'guest' ? 'ready' : status, items, refresh: reload }}
    loading={<RowListSkeleton />}
    empty={<EmptyState text={list.emptyTip || undefined} className="py-15" />}
  >
    {() => (
      <VirtualList
        items={items}
        idOf={itemKey}
        {...marketRowSize}
        animatesMoves
        renderItem={({ market, symbol, displayName, badge }) => (
          <MarketRow
            market={market}
            symbol={symbol}
            note={displayName}
            badge={badge}
            onClick={() => openChart({ market, symbol })}
          />
        )}
      />
    )}
  </LoadState>
);
