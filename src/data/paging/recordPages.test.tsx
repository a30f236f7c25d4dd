import { expect, test, vi } from 'vitest';
import { integer, record } from '@/lib/read';
import { openExchange } from '@/net/http/testing/openExchange';
import { everyRecord, fetchRecords, type RecordSource } from '.';

const path = '/spot/api/question/list_problem';

const source: RecordSource<unknown> = {
  path,
  ask: ({ page, size }) => ({ body: { page, size } }),
  list: 'records',
  read: (sent, place) => [record({ id: integer })(sent).id, place],
  size: 3,
};

/** What the exchange answers, one after the other. */
async function answer(...pages: readonly unknown[]) {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await exchange.begin('default', { answers: pages.map((data) => ({ path, code: '0', data })) });
}

/** Asks for pages of three, the first of which holds these. */
async function firstPage(data: unknown, special: Partial<RecordSource<unknown>> = {}) {
  await answer(data);
  return fetchRecords({ ...source, ...special });
}

const broken = { id: 'none' };

test.each([
  ['a full page, whatever of it is broken', [{ id: 7 }, broken, { id: 5 }], {}, true],
  ['a shorter one', [{ id: 7 }, broken], {}, false],
  ['one that is as long as the exchange makes them', [{ id: 7 }, broken], { pageSize: 2 }, true],
])('%s', async (_, records, told, isFull) => {
  const page = await firstPage({ records, ...told });
  expect(page.items).toHaveLength(records.length - 1);
  expect(page).toMatchObject({ isFull });
});

test('where all are counted each record keeps its place', async () => {
  const records = [{ id: 7 }, broken, { id: 7 }];
  const counted = { count: 'total', firstPage: 0 };
  const places = [
    [7, 3],
    [7, 1],
  ];
  expect(await firstPage({ records, total: 3 }, counted)).toMatchObject({
    items: places,
    total: 3,
  });
  const ofPage = { ...counted, countsPage: true };
  expect(await firstPage({ records, total: 3 }, ofPage)).not.toHaveProperty('total');
  expect(await firstPage({ records, total: 4 }, ofPage)).toMatchObject({ total: 4 });
});

test('what the exchange leaves out is empty; what it sends broken is no answer', async () => {
  expect(await firstPage(null)).toMatchObject({ items: [], isFull: false });
  await expect(firstPage({ records: 'many' })).rejects.toThrow();
  await expect(firstPage({ records: [broken] })).rejects.toThrow();
});

test('whoever has to see every record gets those of all pages, and none of a repeated one', async () => {
  const first = { records: [{ id: 7 }, broken, { id: 5 }] };
  // Parts of one position, whose id they share.
  const parts = (...prices: number[]) => ({ records: prices.map((price) => ({ id: 4, price })) });
  await answer(first, parts(1, 2, 3), parts(4, 5, 6), parts(4, 5, 6));
  const found: unknown[] = [];
  const read = (sent: unknown) => Object.values(sent as object).at(-1);
  for await (const value of everyRecord({ ...source, read })) found.push(value);
  expect(found).toEqual([7, 'none', 5, 1, 2, 3, 4, 5, 6]);
});
