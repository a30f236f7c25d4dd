import { useRef, useState } from 'react';
import { Button } from '../Button/Button';
import { Card } from '../Card/Card';
import { ListRow } from '../ListRow/ListRow';
import type { RefreshHandle } from '../PullToRefresh/PullToRefresh';
import type { Preview } from '../preview/Preview';
import { RowListSkeleton } from '../Skeleton/RowListSkeleton';
import { PagedRefreshList } from './PagedRefreshList';

const wait = () => new Promise((done) => setTimeout(done, 1_000));
const doNothing = () => {};

/** Simulates a list of records that loads ten at a time. */
function useRecords(total = 50) {
  const [count, setCount] = useState(10);
  return {
    items: Array.from({ length: Math.min(count, total) }, (_, index) => index + 1),
    status: 'ready' as const,
    hasMore: count < total,
    loadMoreFailed: false,
    loadMore: () => void wait().then(() => setCount(count + 10)),
    refresh: () => wait().then(() => setCount(10)),
  };
}

const idOf = (item: number) => item;

function Records() {
  const list = useRef<RefreshHandle>(null);
  return (
    <>
      <Button size="small" label="Refresh" onClick={() => list.current?.refresh()} />
      <div className="-mx-4 mt-2 flex h-80 flex-col border-y">
        <PagedRefreshList
          {...useRecords()}
          ref={list}
          idOf={idOf}
          rowHeight={52}
          renderItem={(item) => <ListRow title={`充值 ${item}`} value="0.00" onClick={doNothing} />}
        />
      </div>
    </>
  );
}

const Waterfall = () => (
  <div className="-mx-4 flex h-80 flex-col border-y">
    <PagedRefreshList
      {...useRecords(9)}
      header={<p className="p-4">Two columns, below a header</p>}
      idOf={idOf}
      rowHeight={100}
      columns={2}
      gap={12}
      renderItem={(item) => (
        <Card>
          <p style={{ height: 30 + ((item * 37) % 60) }}>{item}</p>
        </Card>
      )}
    />
  </div>
);

const sharedProps = { idOf, renderItem: String, rowHeight: 50, items: [], hasMore: false };
const idleList = { loadMoreFailed: false, loadMore: doNothing, refresh: wait };

const preview: Preview = {
  'pull, scroll, refresh from code': Records,
  waterfall: Waterfall,
  'empty, failed, loading': (
    <div className="-mx-4 grid grid-cols-2">
      <div className="h-50 border">
        <PagedRefreshList {...sharedProps} {...idleList} status="ready" />
      </div>
      <div className="h-50 border">
        <PagedRefreshList {...sharedProps} {...idleList} status="failed" />
      </div>
      <div className="h-50 border">
        <PagedRefreshList {...sharedProps} {...idleList} status="loading" />
      </div>
      <div className="h-50 border">
        <PagedRefreshList
          {...sharedProps}
          {...idleList}
          status="loading"
          loading={<RowListSkeleton />}
        />
      </div>
    </div>
  ),
};

export default preview;
