import { expect, test, vi } from 'vitest';
import { integer, record } from '@/lib/read';
import { openExchange } from '@/net/http/testing/openExchange';
import { everyRecord, fetchRecords, type RecordSource } from '.';

const path = '/spot/api/question/list_problem';

const source: RecordSource<unknown> = {
  path,
  request: ({ page, size }) => ({ body: { page, size } }),
  listField: 'records',
  read: (value, place) => [record({ id: integer })(value).id, place],
  size: 3,
};

/** Makes the exchange send these responses, one after the other. */
async function respondWith(...pages: readonly unknown[]) {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await exchange.beginScenario('default', {
    responses: pages.map((data) => ({ path, code: '0', data })),
  });
}

/** Fetches a first page of three records, for which the exchange sends this response. */
async function fetchFirstPage(data: unknown, overrides: Partial<RecordSource<unknown>> = {}) {
  await respondWith(data);
  return fetchRecords({ ...source, ...overrides });
}

const broken = { id: 'none' };

test.each([
  [
    'as many records as requested, even if one is invalid',
    [{ id: 7 }, broken, { id: 5 }],
    {},
    true,
  ],
  ['fewer records than requested', [{ id: 7 }, broken], {}, false],
  ['as many records as the exchange puts on a page', [{ id: 7 }, broken], { pageSize: 2 }, true],
])('detects whether a page is full if it has %s', async (_, records, pageInfo, isFull) => {
  const page = await fetchFirstPage({ records, ...pageInfo });
  expect(page.items).toHaveLength(records.length - 1);
  expect(page).toMatchObject({ isFull });
});

test('counts the place of each record from the oldest one if the exchange sends a total', async () => {
  const records = [{ id: 7 }, broken, { id: 7 }];
  const withTotal = { countField: 'total', firstPage: 0 };
  const places = [
    [7, 3],
    [7, 1],
  ];
  expect(await fetchFirstPage({ records, total: 3 }, withTotal)).toMatchObject({
    items: places,
    total: 3,
  });
  const withPageCount = { ...withTotal, isCountOfPage: true };
  expect(await fetchFirstPage({ records, total: 3 }, withPageCount)).not.toHaveProperty('total');
  expect(await fetchFirstPage({ records, total: 4 }, withPageCount)).toMatchObject({ total: 4 });
});

test('reads a missing list as empty, and throws if the list or all of its records are broken', async () => {
  expect(await fetchFirstPage(null)).toMatchObject({ items: [], isFull: false });
  await expect(fetchFirstPage({ records: 'many' })).rejects.toThrow();
  await expect(fetchFirstPage({ records: [broken] })).rejects.toThrow();
});

test('returns the records of all pages, without those of a repeated page', async () => {
  const first = { records: [{ id: 7 }, broken, { id: 5 }] };
  // Parts of one position, which have the same ID.
  const parts = (...prices: number[]) => ({ records: prices.map((price) => ({ id: 4, price })) });
  await respondWith(first, parts(1, 2, 3), parts(4, 5, 6), parts(4, 5, 6));
  const found: unknown[] = [];
  const read = (value: unknown) => Object.values(value as object).at(-1);
  for await (const item of everyRecord({ ...source, read })) found.push(item);
  expect(found).toEqual([7, 'none', 5, 1, 2, 3, 4, 5, 6]);
});
