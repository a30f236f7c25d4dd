import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { Activity } from 'react';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { type PagedList, type PagedQuery, usePagedList } from '.';
import { pagedQuery } from './pagedQuery';

type View = 'visible' | 'hidden' | 'closed';
type Numbered = { readonly id: number };

interface ListProps {
  readonly query: PagedQuery<Numbered>;
  readonly onRender: (list: PagedList<Numbered>) => void;
}

function List({ query, onRender }: ListProps) {
  onRender(usePagedList(query));
  return null;
}

/** Opens pages that show the same endless list, with two records per page of the list. */
async function openPages() {
  const requestedPages: number[] = [];
  let coin = 'all';
  let hasRecords = true;
  const query = () =>
    pagedQuery({
      queryKey: ['records', coin],
      firstPage: 1,
      idOf: ({ id }: Numbered) => id,
      staleTime: 0,
      load: async (page) => {
        requestedPages.push(page);
        const items = hasRecords ? [{ id: page * 2 - 1 }, { id: page * 2 }] : [];
        return { page, items, recordKeys: items.map(({ id }) => `${id}`), isFull: true };
      },
    });
  const lists: PagedList<Numbered>[] = [];
  const client = new QueryClient();
  const pages = (views: readonly View[]) => (
    <QueryClientProvider client={client}>
      {views.map((view, index) =>
        view === 'closed' ? null : (
          // biome-ignore lint/suspicious/noArrayIndexKey: the index identifies the page
          <Activity key={index} mode={view}>
            <List
              query={query()}
              onRender={(list) => {
                lists[index] = list;
              }}
            />
          </Activity>
        ),
      )}
    </QueryClientProvider>
  );
  const view = await render(pages([]));
  return {
    client,
    show: (...views: View[]) => view.rerender(pages(views)),
    selectCoin(next: string) {
      coin = next;
      return view.rerender(pages(['visible']));
    },
    setHasRecords(records: boolean) {
      hasRecords = records;
    },
    status: (index: number) => lists[index]?.status,
    length: (index: number) => lists[index]?.items.length ?? 0,
    /** Loads the next two records of a list, which then has `length`, and scrolls to them. */
    async scrollOn(index: number, length: number) {
      await expect.poll(() => lists[index]?.items.length).toBe(length - 2);
      lists[index]?.loadMore();
      lists[index]?.onFirstVisibleChange(length - 2);
      await expect.poll(() => lists[index]?.items.length).toBe(length);
    },
    /** Returns the pages requested since the last call. Waits until no more requests follow. */
    async takeRequestedPages() {
      await new Promise((resolve) => setTimeout(resolve, 100));
      return requestedPages.splice(0);
    },
  };
}

test('keeps older records when the user comes back, and reloads a list that was at its beginning', async () => {
  const { client, show, length, scrollOn, takeRequestedPages } = await openPages();
  await show('visible');
  await scrollOn(0, 4);
  await takeRequestedPages();
  await show('hidden');
  await show('visible');
  expect(await takeRequestedPages()).toEqual([1, 2]);

  await scrollOn(0, 6);
  await takeRequestedPages();
  await show('hidden');
  await show('visible');
  expect(await takeRequestedPages()).toEqual([]);
  expect(length(0)).toBe(6);

  await show('hidden');
  await client.invalidateQueries({ queryKey: ['records'] });
  await show('visible');
  expect(await takeRequestedPages()).toEqual([1, 2, 3]);
});

test('opens a list with its first page, unless another open page still shows older records', async () => {
  const { show, selectCoin, length, scrollOn, takeRequestedPages } = await openPages();
  await show('visible');
  await scrollOn(0, 4);
  await scrollOn(0, 6);
  await takeRequestedPages();
  await show('hidden', 'visible');
  expect(await takeRequestedPages()).toEqual([1, 2, 3]);
  // Enough time for `useReloadAtTop` to reset the list if nobody were reading older records.
  await new Promise((resolve) => setTimeout(resolve, 3500));
  await show('visible', 'closed');
  expect(await takeRequestedPages()).toEqual([]);
  expect(length(0)).toBe(6);

  await show('closed');
  await show('visible');
  expect(await takeRequestedPages()).toEqual([1]);
  expect(length(0)).toBe(2);

  await scrollOn(0, 4);
  await selectCoin('SOL');
  await selectCoin('all');
  expect(length(0)).toBe(2);
});

test("doesn't show an outdated empty list before the new response arrives", async () => {
  const { show, setHasRecords, status, length, takeRequestedPages } = await openPages();
  setHasRecords(false);
  await show('visible');
  await takeRequestedPages();
  expect([status(0), length(0)]).toEqual(['ready', 0]);
  await show('hidden');
  await show('visible');
  expect(status(0)).toBe('ready');
  await show('closed');
  await takeRequestedPages();

  setHasRecords(true);
  await show('visible');
  expect(status(0)).toBe('loading');
  await expect.poll(() => length(0)).toBe(2);
});
