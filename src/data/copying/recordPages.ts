import { everyRecord, fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { anything, dictionary, type Reader } from '@/lib/read';

interface CopyingSource<Item> {
  readonly path: string;
  readonly method: 'GET' | 'POST';
  readonly params?: object;
  readonly size?: number;
  readonly read: (value: unknown, placeInList: number) => Item;
}

const readResponse = dictionary(anything);

/** The total number of records is called `count` or `total`. */
const unwrap: Reader<Readonly<Record<string, unknown>>> = (value) => {
  const response = readResponse(value);
  return { ...response, total: response.count ?? response.total };
};

/** All lists of copy trading have the same format, but some are requested with GET. */
const sourceOf = <Item>({
  path,
  method,
  params,
  size = 10,
  read,
}: CopyingSource<Item>): RecordSource<Item> => ({
  path,
  request: ({ page, size: pageSize }) => ({
    [method === 'GET' ? 'query' : 'body']: { ...params, page, pageSize },
  }),
  listField: 'list',
  countField: 'total',
  unwrap,
  read,
  size,
});

/** First part of the query keys for all copy trading data. */
export const copyingQueryKey = 'copying';

interface CopyingList<Item> extends CopyingSource<Item> {
  /** Omitted for records without IDs. */
  readonly idOf?: (item: Item) => string;
  /**
   * Shows only records that are older than this, according to `timeOf`. The exchange itself can't
   * filter by time.
   */
  readonly before?: number | null;
  readonly timeOf?: (item: Item) => number | null;
}

/** For `usePagedList`. */
export const copyingListQuery = <Item extends object>({
  idOf = () => '',
  before = null,
  timeOf = () => null,
  ...source
}: CopyingList<Item>) =>
  pagedRecordsQuery<Item>({
    ...sourceOf(source),
    ...(before !== null && {
      arrange: (items: readonly Item[]) => items.filter((item) => (timeOf(item) ?? 0) < before),
    }),
    queryKey: [copyingQueryKey, source.path, source.params, before],
    idOf,
  });

/** Returns the records of the first page. */
export const fetchFirstRecords = async <Item>(source: CopyingSource<Item>) =>
  (await fetchRecords(sourceOf(source))).items;

/**
 * Returns whether there are any records, even unreadable ones. Checks the list itself, as the count
 * may be missing or zero.
 */
export const fetchHasRecords = async <Item>(source: CopyingSource<Item>): Promise<boolean> =>
  (await fetchRecords(sourceOf(source))).recordKeys.length > 0;

/**
 * Returns the first matching record, searching as many pages as necessary. Null if there is none.
 */
export async function fetchMatchingRecord<Item>(
  source: CopyingSource<Item>,
  matches: (item: Item) => boolean,
  signal?: AbortSignal,
): Promise<Item | null> {
  for await (const item of everyRecord(sourceOf(source), { signal }))
    if (matches(item)) return item;
  return null;
}

/** Returns the records of all pages. */
export async function fetchAllRecords<Item>(
  source: CopyingSource<Item>,
  signal?: AbortSignal,
): Promise<Item[]> {
  const items: Item[] = [];
  for await (const item of everyRecord(sourceOf(source), { signal })) items.push(item);
  return items;
}
