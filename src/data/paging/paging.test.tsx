import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { canAutoReload, type PagedList, useLivePagedList, usePagedList } from '.';
import { nextPageAfter, type Page, pagedQuery } from './pagedQuery';

/** Creates a page with these IDs. A full page has three. */
const pageOf = (page: number, ids: readonly number[], total?: number): Page<{ id: number }> => ({
  page,
  items: ids.map((id) => ({ id })),
  recordKeys: ids.map(String),
  isFull: ids.length >= 3,
  total,
});

/** Returns a server with seven records, newest first, and three records per page. */
function recordServer() {
  const records = [7, 6, 5, 4, 3, 2, 1];
  const requestedPages: number[] = [];
  let isFailing = false;
  let delay: Promise<void> | undefined;
  return {
    requestedPages,
    /** Delays all pages after the second one until the returned function is called. */
    delayOlderPages() {
      let release = () => {};
      delay = new Promise((resolve) => {
        release = resolve;
      });
      return release;
    },
    add: (id: number) => records.unshift(id),
    setFailing: (value: boolean) => {
      isFailing = value;
    },
    query: pagedQuery({
      queryKey: ['records'],
      firstPage: 1,
      idOf: (record: { id: number }) => record.id,
      load: async (page) => {
        requestedPages.push(page);
        if (isFailing) throw new Error('no connection');
        const response = pageOf(page, records.slice((page - 1) * 3, page * 3), records.length);
        if (page > 2) await delay;
        return response;
      },
    }),
  };
}

type Server = Pick<ReturnType<typeof recordServer>, 'query'>;

async function open(
  server: Server,
  useList: (query: Server['query']) => PagedList<{ id: number }> = usePagedList,
) {
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const { result } = await renderHook(() => useList(server.query), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    ),
  });
  const ids = () => result.current.items.map((record) => record.id);
  return { list: result, client, ids };
}

test("loads page after page until the end, and doesn't repeat a record that was pushed onto the next page", async () => {
  const server = recordServer();
  const { list, ids } = await open(server);
  await expect.poll(ids).toEqual([7, 6, 5]);

  server.add(8);
  list.current.loadMore();
  list.current.loadMore();
  await expect.poll(ids).toEqual([7, 6, 5, 4, 3]);
  expect(server.requestedPages).toEqual([1, 2]);

  list.current.loadMore();
  await expect.poll(ids).toEqual([7, 6, 5, 4, 3, 2, 1]);
  expect(list.current.hasMore).toBe(false);
  list.current.loadMore();
  expect(server.requestedPages).toEqual([1, 2, 3]);
});

test('shows all records of one response, but removes duplicates between pages', async () => {
  const pages = [
    [7, 6, 6],
    [6, 6, 7, 5],
  ];
  const { list, ids } = await open({
    query: pagedQuery({
      queryKey: ['equal records'],
      firstPage: 0,
      idOf: ({ id }: { id: number }) => id,
      load: async (page) => pageOf(page, pages[page] ?? []),
    }),
  });
  await expect.poll(ids).toEqual([7, 6, 6]);
  list.current.loadMore();
  await expect.poll(ids).toEqual([7, 6, 6, 5]);
  expect(new Set(list.current.items.map(list.current.idOf)).size).toBe(4);
});

test('continues to load an older page when lists are reloaded automatically', async () => {
  const { list, client, ids } = await open(recordServer());
  await expect.poll(ids).toEqual([7, 6, 5]);
  list.current.loadMore();
  await client.invalidateQueries({ queryKey: ['records'], predicate: canAutoReload });
  await expect.poll(ids).toHaveLength(6);
});

test('still reloads a list that has loaded more pages because its rows are low', async () => {
  const server = recordServer();
  const { list, client, ids } = await open(server);
  for (const count of [3, 6]) {
    await expect.poll(ids).toHaveLength(count);
    list.current.loadMore();
  }
  await expect.poll(ids).toHaveLength(7);
  server.add(8);
  await client.invalidateQueries({ queryKey: ['records'], predicate: canAutoReload });
  await expect.poll(ids).toHaveLength(8);
});

test('updates the beginning of a list even if an older page arrives late', async () => {
  const server = recordServer();
  for (const id of [8, 9, 10]) server.add(id);
  const { list, ids } = await open(server);
  for (const count of [3, 6]) {
    await expect.poll(ids).toHaveLength(count);
    list.current.loadMore();
  }
  await expect.poll(ids).toHaveLength(9);
  list.current.onFirstVisibleChange(6);
  const release = server.delayOlderPages();
  list.current.loadMore();
  list.current.onFirstVisibleChange(0);
  server.add(11);
  await new Promise((resolve) => setTimeout(resolve, 4500));
  release();
  await new Promise((resolve) => setTimeout(resolve, 100));
  await expect.poll(ids, { timeout: 4000 }).toEqual([11, 10, 9, 8, 7, 6]);
});

test('keeps the list until the refreshed first page arrives, and then shows only that page', async () => {
  const server = recordServer();
  const { list, client, ids } = await open(server);
  await expect.poll(ids).toEqual([7, 6, 5]);
  list.current.loadMore();
  await expect.poll(ids).toHaveLength(6);

  server.setFailing(true);
  expect(await list.current.refresh()).toBe(false);
  expect(ids()).toHaveLength(6);
  expect(list.current.status).toBe('ready');

  server.setFailing(false);
  server.add(8);
  expect(await list.current.refresh()).toBe(true);
  await expect.poll(ids).toEqual([8, 7, 6]);

  list.current.loadMore();
  await expect.poll(ids).toHaveLength(6);
  server.add(9);
  await client.invalidateQueries({ queryKey: ['records'] });
  await expect.poll(ids).toEqual([9, 8, 7, 6, 5, 4]);
});

test('keeps the loaded pages when the next one fails, and can load it again', async () => {
  const server = recordServer();
  server.setFailing(true);
  const { list, ids } = await open(server);
  await expect.poll(() => list.current.status).toBe('failed');
  expect(list.current.error?.message).toBe('no connection');

  server.setFailing(false);
  await list.current.refresh();
  await expect.poll(ids).toEqual([7, 6, 5]);

  server.setFailing(true);
  list.current.loadMore();
  await expect.poll(() => list.current.loadMoreFailed).toBe(true);
  expect(ids()).toEqual([7, 6, 5]);

  server.setFailing(false);
  list.current.loadMore();
  await expect.poll(ids).toEqual([7, 6, 5, 4, 3, 2]);
  expect(list.current.loadMoreFailed).toBe(false);
});

test.each([
  ['continues after a full page', [[6, 5, 4]], undefined, 2],
  ['ends after a page that is not full', [[6, 5, 4], [3]], undefined, null],
  [
    'continues after a page that is not full if the total is not reached',
    [
      [6, 5],
      [4, 3],
    ],
    6,
    3,
  ],
  ['ends when the total is reached', [[6, 5, 4], [3]], 4, null],
  ['ends after an empty page, even if the total is not reached', [[6, 5, 4], []], 6, null],
  ['ends if the first page is empty, even if there is a total', [[]], 6, null],
  [
    'ends if the exchange repeats the last page',
    [
      [6, 5, 4],
      [3, 2, 1],
      [3, 2, 1],
    ],
    9,
    null,
  ],
  [
    'continues if a new record has pushed another one onto the next page',
    [
      [6, 5, 4],
      [4, 3, 2],
    ],
    undefined,
    3,
  ],
  [
    'continues if new records have pushed a whole page of known ones onto the next page',
    [
      [9, 8, 7],
      [6, 5, 4],
      [8, 7, 6],
    ],
    undefined,
    4,
  ],
])('detects the end of a list: %s', (_, pages, total, next) => {
  expect(nextPageAfter(pages.map((ids, index) => pageOf(index + 1, ids, total)))).toBe(next);
});

test('continues if new records have pushed a whole page on, and the total has changed', () => {
  expect(nextPageAfter([pageOf(1, [6, 5, 4], 6), pageOf(2, [6, 5, 4], 9)])).toBe(3);
});

test('adds new records to a live list, except while the user reads older ones', async () => {
  const server = recordServer();
  const { list, ids } = await open(server, useLivePagedList);
  await expect.poll(ids).toEqual([7, 6, 5]);
  server.add(8);
  await expect.poll(ids).toEqual([8, 7, 6]);

  for (const count of [6, 8]) {
    list.current.loadMore();
    await expect.poll(() => ids().length).toBe(count);
  }
  list.current.onFirstVisibleChange(6);
  server.add(9);
  const { length } = server.requestedPages;
  await new Promise((resolve) => setTimeout(resolve, 4000));
  expect(server.requestedPages).toHaveLength(length);

  list.current.onFirstVisibleChange(0);
  await expect.poll(ids, { timeout: 4000 }).toEqual([9, 8, 7, 6, 5, 4]);
  server.add(10);
  await expect.poll(ids, { timeout: 4000 }).toEqual([10, 9, 8, 7, 6, 5]);
});

test('updates a live list that contains pending records even while the user reads older ones', async () => {
  const server = recordServer();
  const { list, ids } = await open(server, (query) =>
    useLivePagedList(query, ({ id }) => id === 1),
  );
  for (const count of [3, 6, 7]) {
    await expect.poll(() => ids().length).toBe(count);
    list.current.loadMore();
  }
  list.current.onFirstVisibleChange(6);
  server.add(8);
  await expect.poll(ids, { timeout: 4000 }).toContain(8);
});

test('retries a failed live list automatically, and shows the failure until that succeeds', async () => {
  const server = recordServer();
  server.setFailing(true);
  const { list, ids } = await open(server, useLivePagedList);
  await expect.poll(() => list.current.status).toBe('failed');
  await expect.poll(() => server.requestedPages.length).toBe(2);
  expect(list.current.status).toBe('failed');
  server.setFailing(false);
  await expect.poll(ids).toEqual([7, 6, 5]);
});
