import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { Activity, createRef, type Ref } from 'react';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { usePagedList } from '@/data/paging';
import { pagedQuery } from '@/data/paging/pagedQuery';
import { initKvStore } from '@/platform/storage';
import { OnlineContext } from '../EmptyState/OnlineContext';
import type { RefreshHandle } from '../PullToRefresh/PullToRefresh';
import { centrePointOf, drag } from '../testing/drag';
import { PagedRefreshList } from './PagedRefreshList';
import '../styles.css';

/** 65 records, 20 per page. */
const total = 65;
/** ID of the first record. Lower IDs are newer. */
let newestId = 1;
const load = vi.fn(async (page: number) => {
  const start = (page - 1) * 20;
  const length = Math.min(20, total - start);
  const items = Array.from({ length }, (_, row) => ({ id: newestId + start + row }));
  return {
    page,
    items,
    recordKeys: items.map(({ id }) => String(id)),
    isFull: length === 20,
    total,
  };
});
const records = pagedQuery({
  queryKey: ['records'],
  firstPage: 1,
  idOf: ({ id }: { id: number }) => id,
  load,
});
const onTap = vi.fn();
beforeAll(() => initKvStore());
beforeEach(() => {
  vi.clearAllMocks();
  newestId = 1;
});

function Records({ ref }: { ref?: Ref<RefreshHandle> }) {
  return (
    <div style={{ height: 400 }}>
      <PagedRefreshList
        {...usePagedList(records)}
        ref={ref}
        rowHeight={40}
        renderItem={({ id }) => (
          <button type="button" className="block h-12.5" onClick={() => onTap(id)}>
            Record {id}
          </button>
        )}
      />
    </div>
  );
}

async function renderRecords() {
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const handle = createRef<RefreshHandle>();
  const page = (mode: 'visible' | 'hidden') => (
    <QueryClientProvider client={client}>
      <Activity mode={mode}>
        <Records ref={handle} />
      </Activity>
    </QueryClientProvider>
  );
  const { container, rerender, getByRole, getByText } = await render(page('visible'));
  const requestedPages = () => load.mock.calls.map(([page]) => page);
  const row = (record: number) => getByRole('button', { name: `Record ${record}`, exact: true });
  await expect.element(row(1)).toBeInViewport();
  return {
    handle,
    getByRole,
    getByText,
    row,
    cover: () => rerender(page('hidden')),
    uncover: () => rerender(page('visible')),
    scroller: container.querySelector('.pull-scroller') as Element,
    requestedPages,
    countRefreshes: () => requestedPages().filter((page) => page === 1).length - 1,
  };
}

test('loads further pages while the user scrolls, and renders only visible rows', async () => {
  const { getByRole, getByText, row, scroller, requestedPages } = await renderRecords();
  await expect
    .poll(() => {
      scroller.scrollTop = scroller.scrollHeight;
      return getByText('没有更多数据！').query();
    })
    .toBeVisible();
  await expect.element(row(65)).toBeInViewport();
  expect(requestedPages()).toEqual([1, 2, 3, 4]);
  expect(getByRole('listitem').elements().length).toBeLessThan(20);
});

test('loads a failed page again only after a tap', async () => {
  const { getByText, scroller, requestedPages } = await renderRecords();
  await expect.poll(requestedPages).toEqual([1, 2]);
  load.mockRejectedValueOnce(new Error('no connection'));
  scroller.scrollTop = 1_000;
  await getByText('加载错误，请重试！').click();
  await expect.poll(requestedPages).toEqual([1, 2, 3, 3]);
});

test("offers a retry if the list couldn't be loaded, and says so if the device is offline", async () => {
  load.mockRejectedValueOnce(new Error('no connection'));
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const page = (online: boolean) => (
    <QueryClientProvider client={client}>
      <OnlineContext value={online}>
        <Records />
      </OnlineContext>
    </QueryClientProvider>
  );
  const { getByRole, getByText, rerender } = await render(page(true));
  await expect.element(getByText('加载错误，请重试！')).toBeVisible();
  await rerender(page(false));
  await expect.element(getByText('暂无网络')).toBeVisible();
  await getByRole('button', { name: '重新加载' }).click();
  await expect.element(getByText('Record 1', { exact: true })).toBeVisible();
});

test('keeps the scroll position while the page is covered', async () => {
  const { row, scroller, cover, uncover } = await renderRecords();
  scroller.scrollTop = 500;
  await expect.element(row(11)).toBeInViewport();
  const top = () => row(11).element().getBoundingClientRect().top;
  // Wait until the rows have stopped moving, as a user would before leaving the page.
  await new Promise((done) => setTimeout(done, 300));
  const before = top();
  await cover();
  expect(row(11).query()).toBeNull();
  await uncover();
  await expect.element(row(11)).toBeInViewport();
  expect(top()).toBe(before);
});

test('keeps the position in older records when the page is shown again, and loads new ones at the top', async () => {
  const { getByText, row, scroller, cover, uncover, requestedPages } = await renderRecords();
  await expect
    .poll(() => {
      scroller.scrollTop = scroller.scrollHeight;
      return getByText('没有更多数据！').query();
    })
    .toBeVisible();
  await cover();
  newestId = 0;
  await uncover();
  await expect.element(row(65)).toBeInViewport();
  expect(requestedPages()).toEqual([1, 2, 3, 4]);

  load.mockRejectedValueOnce(new Error('no connection'));
  scroller.scrollTop = 0;
  await expect.poll(requestedPages, { timeout: 5000 }).toEqual([1, 2, 3, 4, 1]);
  scroller.scrollTop = scroller.scrollHeight;
  await expect.element(row(65)).toBeInViewport();
  scroller.scrollTop = 0;
  await expect.element(row(0), { timeout: 5000 }).toBeInViewport();
});

test.each([
  ['refreshes after a long pull at the top', 0, 150, 1],
  ["doesn't refresh after a short pull at the top", 0, 50, 0],
  ["scrolls, but doesn't refresh, after a pull below the top", 100, 150, 0],
])('%s', async (_, top, distance, count) => {
  const { scroller, countRefreshes } = await renderRecords();
  scroller.scrollTop = top;
  await expect.poll(() => scroller.scrollTop).toBe(top);
  await drag([centrePointOf(scroller, 0, -100), centrePointOf(scroller, 0, distance - 100)]);
  await new Promise((done) => setTimeout(done, 300));
  expect(countRefreshes()).toBe(count);
});

test('refreshes after a pull with the mouse, without clicking a row, and joins a running refresh when `refresh()` is called', async () => {
  const { row, handle, countRefreshes } = await renderRecords();
  await userEvent.dragAndDrop(row(1), row(5), { steps: 5 });
  await expect.poll(countRefreshes).toBe(1);
  await handle.current?.refresh();
  expect(countRefreshes()).toBe(1);
  await handle.current?.refresh();
  expect(countRefreshes()).toBe(2);
  expect(onTap).not.toHaveBeenCalled();
});
