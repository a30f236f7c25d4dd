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
  ['a full page has others behind it, whatever of it is broken', [{ id: 7 }, broken, { id: 5 }], 2],
  ['a shorter one is the last', [{ id: 7 }, broken], null],
])('%s', async (_, records, nextPage) => {
  const page = await firstPage({ records });
  expect(page.items).toHaveLength(records.length - 1);
  expect(page.nextPage).toBe(nextPage);
});

test('where all are counted, that decides, and each record keeps its place', async () => {
  const records = [{ id: 7 }, broken, { id: 7 }];
  const counted = { count: 'total', firstPage: 0 };
  expect(await firstPage({ records, total: 3 }, counted)).toMatchObject({
    items: [
      [7, 3],
      [7, 1],
    ],
    nextPage: null,
    total: 3,
  });
  expect(await firstPage({ records, total: 4 }, counted)).toMatchObject({ nextPage: 1 });
  const ofPage = { ...counted, countsPage: true };
  expect(await firstPage({ records, total: 3 }, ofPage)).toMatchObject({ nextPage: 1 });
});

test('what the exchange leaves out is empty; what it sends broken is no answer', async () => {
  expect(await firstPage(null)).toMatchObject({ items: [], nextPage: null });
  await expect(firstPage({ records: 'many' })).rejects.toThrow();
  await expect(firstPage({ records: [broken] })).rejects.toThrow();
});

test('whoever has to see every record gets those of all pages', async () => {
  await answer({ records: [{ id: 7 }, broken, { id: 5 }] }, { records: [{ id: 4 }] });
  const ids: unknown[] = [];
  const read = (sent: unknown) => record({ id: integer })(sent).id;
  for await (const id of everyRecord({ ...source, read })) ids.push(id);
  expect(ids).toEqual([7, 5, 4]);
});
