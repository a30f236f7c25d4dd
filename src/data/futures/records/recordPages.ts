import { fetchRecords, findRecords, type RecordSource, recordPages } from '@/data/paging';

interface FuturesRecords<Item> extends Pick<RecordSource<Item>, 'path' | 'list' | 'read'> {
  readonly body: object;
  readonly idOf?: (item: Item) => string;
}

const sourceOf = <Item>({ path, list, read, body }: FuturesRecords<Item>): RecordSource<Item> => ({
  path,
  ask: ({ page, size }) => ({ body: { ...body, page, limit: size } }),
  list,
  count: 'count',
  size: 10,
  read,
});

/** For `usePagedList`: records of the futures account, which all come in the same way. */
export const futuresRecordList = <Item extends object>(records: FuturesRecords<Item>) =>
  recordPages({
    queryKey: ['futuresRecords', records.path, records.body],
    ...(records.idOf && { idOf: records.idOf }),
    ...sourceOf(records),
  });

const MOST_LISTED = 100;

/** The latest of them, for who looks for one. Throws where the exchange doesn't tell. */
export const fetchFuturesRecords = async <Item>(
  records: FuturesRecords<Item>,
): Promise<readonly Item[]> => (await fetchRecords(sourceOf(records), { size: MOST_LISTED })).items;

/** Those with these ids. Throws where the exchange doesn't tell. */
export const findFuturesRecords = <Item extends { readonly id: string }>(
  records: FuturesRecords<Item>,
  ids: readonly string[],
): Promise<readonly Item[]> => findRecords(sourceOf(records), ids);
