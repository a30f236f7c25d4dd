import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { isAtRest, type PagedList, useLivePagedList, usePagedList } from '.';
import { nextPageAfter, type Page, pagedQuery } from './pagedQuery';

/** With these on it, of three that it could hold. */
const pageOf = (page: number, ids: readonly number[], total?: number): Page<{ id: number }> => ({
  page,
  items: ids.map((id) => ({ id })),
  marks: ids.map(String),
  isFull: ids.length >= 3,
  total,
});

/** Seven records, the newest first, three on a page. */
function recordServer() {
  const records = [7, 6, 5, 4, 3, 2, 1];
  const asked: number[] = [];
  let failing = false;
  let held: Promise<void> | undefined;
  return {
    asked,
    /** No older page comes until the answer is called. */
    hold() {
      let release = () => {};
      held = new Promise((resolve) => {
        release = resolve;
      });
      return release;
    },
    add: (id: number) => records.unshift(id),
    fail: (value: boolean) => {
      failing = value;
    },
    query: pagedQuery({
      queryKey: ['records'],
      firstPage: 1,
      idOf: (record: { id: number }) => record.id,
      load: async (page) => {
        asked.push(page);
        if (failing) throw new Error('no connection');
        const answer = pageOf(page, records.slice((page - 1) * 3, page * 3), records.length);
        if (page > 2) await held;
        return answer;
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

test('pages follow each other to the end, and a record pushed down is shown once', async () => {
  const server = recordServer();
  const { list, ids } = await open(server);
  await expect.poll(ids).toEqual([7, 6, 5]);

  server.add(8);
  list.current.loadMore();
  list.current.loadMore();
  await expect.poll(ids).toEqual([7, 6, 5, 4, 3]);
  expect(server.asked).toEqual([1, 2]);

  list.current.loadMore();
  await expect.poll(ids).toEqual([7, 6, 5, 4, 3, 2, 1]);
  expect(list.current.hasMore).toBe(false);
  list.current.loadMore();
  expect(server.asked).toEqual([1, 2, 3]);
});

test('what one answer lists is listed, and between pages equal records are one', async () => {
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

test('what reloads lists at rest leaves the older page that is on its way', async () => {
  const { list, client, ids } = await open(recordServer());
  await expect.poll(ids).toEqual([7, 6, 5]);
  list.current.loadMore();
  await client.invalidateQueries({ queryKey: ['records'], predicate: isAtRest });
  await expect.poll(ids).toHaveLength(6);
});

test('where rows are low the first screen takes more pages, and is at rest all the same', async () => {
  const server = recordServer();
  const { list, client, ids } = await open(server);
  for (const count of [3, 6]) {
    await expect.poll(ids).toHaveLength(count);
    list.current.loadMore();
  }
  await expect.poll(ids).toHaveLength(7);
  server.add(8);
  await client.invalidateQueries({ queryKey: ['records'], predicate: isAtRest });
  await expect.poll(ids).toHaveLength(8);
});

test('an older page that comes late doesn’t keep the beginning as it was', async () => {
  const server = recordServer();
  for (const id of [8, 9, 10]) server.add(id);
  const { list, ids } = await open(server);
  for (const count of [3, 6]) {
    await expect.poll(ids).toHaveLength(count);
    list.current.loadMore();
  }
  await expect.poll(ids).toHaveLength(9);
  list.current.onFirstChange(6);
  const release = server.hold();
  list.current.loadMore();
  list.current.onFirstChange(0);
  server.add(11);
  await new Promise((resolve) => setTimeout(resolve, 4500));
  release();
  await new Promise((resolve) => setTimeout(resolve, 100));
  await expect.poll(ids, { timeout: 4000 }).toEqual([11, 10, 9, 8, 7, 6]);
});

test('a refresh keeps the list until the first page is there, and then holds only that', async () => {
  const server = recordServer();
  const { list, client, ids } = await open(server);
  await expect.poll(ids).toEqual([7, 6, 5]);
  list.current.loadMore();
  await expect.poll(ids).toHaveLength(6);

  server.fail(true);
  expect(await list.current.refresh()).toBe(false);
  expect(ids()).toHaveLength(6);
  expect(list.current.status).toBe('ready');

  server.fail(false);
  server.add(8);
  expect(await list.current.refresh()).toBe(true);
  await expect.poll(ids).toEqual([8, 7, 6]);

  list.current.loadMore();
  await expect.poll(ids).toHaveLength(6);
  server.add(9);
  await client.invalidateQueries({ queryKey: ['records'] });
  await expect.poll(ids).toEqual([9, 8, 7, 6, 5, 4]);
});

test('a page that fails leaves the others, and is asked for again', async () => {
  const server = recordServer();
  server.fail(true);
  const { list, ids } = await open(server);
  await expect.poll(() => list.current.status).toBe('failed');
  expect(list.current.error?.message).toBe('no connection');

  server.fail(false);
  await list.current.refresh();
  await expect.poll(ids).toEqual([7, 6, 5]);

  server.fail(true);
  list.current.loadMore();
  await expect.poll(() => list.current.loadMoreFailed).toBe(true);
  expect(ids()).toEqual([7, 6, 5]);

  server.fail(false);
  list.current.loadMore();
  await expect.poll(ids).toEqual([7, 6, 5, 4, 3, 2]);
  expect(list.current.loadMoreFailed).toBe(false);
});

test.each([
  ['full pages have others behind them', [[6, 5, 4]], undefined, 2],
  ['a shorter one is the last', [[6, 5, 4], [3]], undefined, null],
  [
    'the exchange counts, and its pages are shorter than asked for',
    [
      [6, 5],
      [4, 3],
    ],
    6,
    3,
  ],
  ['all that it counts are there', [[6, 5, 4], [3]], 4, null],
  ['it counts too many, and sends nothing', [[6, 5, 4], []], 6, null],
  ['it counts some, and sends none at all', [[]], 6, null],
  [
    'it sends its last page again',
    [
      [6, 5, 4],
      [3, 2, 1],
      [3, 2, 1],
    ],
    9,
    null,
  ],
  [
    'a new record has pushed one onto the next page',
    [
      [6, 5, 4],
      [4, 3, 2],
    ],
    undefined,
    3,
  ],
  [
    'four new ones have pushed nothing but known ones onto the next page',
    [
      [9, 8, 7],
      [6, 5, 4],
      [8, 7, 6],
    ],
    undefined,
    4,
  ],
])('where a list ends: %s', (_, pages, total, next) => {
  expect(nextPageAfter(pages.map((ids, index) => pageOf(index + 1, ids, total)))).toBe(next);
});

test('new records that are counted have pushed on a whole page: others follow', () => {
  expect(nextPageAfter([pageOf(1, [6, 5, 4], 6), pageOf(2, [6, 5, 4], 9)])).toBe(3);
});

test('a live list shows what is new, until the user has gone on to older records', async () => {
  const server = recordServer();
  const { list, ids } = await open(server, useLivePagedList);
  await expect.poll(ids).toEqual([7, 6, 5]);
  server.add(8);
  await expect.poll(ids).toEqual([8, 7, 6]);

  for (const count of [6, 8]) {
    list.current.loadMore();
    await expect.poll(() => ids().length).toBe(count);
  }
  list.current.onFirstChange(6);
  server.add(9);
  const { length } = server.asked;
  await new Promise((resolve) => setTimeout(resolve, 4000));
  expect(server.asked).toHaveLength(length);

  list.current.onFirstChange(0);
  await expect.poll(ids, { timeout: 4000 }).toEqual([9, 8, 7, 6, 5, 4]);
  server.add(10);
  await expect.poll(ids, { timeout: 4000 }).toEqual([10, 9, 8, 7, 6, 5]);
});

test('what is under way in a live list is followed among older records, too', async () => {
  const server = recordServer();
  const { list, ids } = await open(server, (query) =>
    useLivePagedList(query, ({ id }) => id === 1),
  );
  for (const count of [3, 6, 7]) {
    await expect.poll(() => ids().length).toBe(count);
    list.current.loadMore();
  }
  list.current.onFirstChange(6);
  server.add(8);
  await expect.poll(ids, { timeout: 4000 }).toContain(8);
});

test('a live list that has failed comes by itself, and the failure stays until then', async () => {
  const server = recordServer();
  server.fail(true);
  const { list, ids } = await open(server, useLivePagedList);
  await expect.poll(() => list.current.status).toBe('failed');
  await expect.poll(() => server.asked.length).toBe(2);
  expect(list.current.status).toBe('failed');
  server.fail(false);
  await expect.poll(ids).toEqual([7, 6, 5]);
});
