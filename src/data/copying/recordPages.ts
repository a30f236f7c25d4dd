import { type Page, pagedQuery, readPage } from '@/data/paging';
import { anything, integerOrNull, list, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';

const readAnswer = record({
  count: integerOrNull,
  total: integerOrNull,
  list: optional(list(anything), []),
});

interface CopyingSource<Item> {
  readonly path: string;
  readonly method: 'GET' | 'POST';
  readonly params?: object;
  readonly size?: number;
  readonly read: Reader<Item>;
}

/** One page of a list of copy trading; they all come in the same way. */
export async function askPage<Item>(
  { path, method, params, size = 10, read }: CopyingSource<Item>,
  page: number,
  signal?: AbortSignal,
) {
  const asked = { ...params, page, pageSize: size };
  const request = { read: readAnswer, ...(signal && { signal }) };
  const answer = await (method === 'GET'
    ? get(path, { query: asked, ...request })
    : post(path, { body: asked, ...request }));
  const { count, total, list: sent } = dataOrThrow(answer, { count: 0, total: 0, list: [] });
  const all = count ?? total;
  return readPage(sent, read, { page, size, ...(all !== null && { total: all }) });
}

/** With this begin the keys of all that tells of copies and their money. */
export const copyingKey = 'copying';

/** For `usePagedList`. */
export const copyingList = <Item>({
  idOf,
  ...source
}: CopyingSource<Item> & { readonly idOf: (item: Item) => string }) =>
  pagedQuery({
    queryKey: [copyingKey, source.path, source.params],
    firstPage: 1,
    idOf,
    staleTime: 0,
    load: (page, signal) => askPage(source, page, signal),
  });

/** All of them, however many pages that takes. */
export async function askAll<Item>(
  source: CopyingSource<Item>,
  signal?: AbortSignal,
): Promise<Item[]> {
  const items: Item[] = [];
  for (let page: number | null = 1; page !== null; ) {
    const answer: Page<Item> = await askPage(source, page, signal);
    items.push(...answer.items);
    page = answer.nextPage;
  }
  return items;
}
