import { fetchRecords, findRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';

interface FuturesRecords<Item> extends Pick<RecordSource<Item>, 'path' | 'listField' | 'read'> {
  readonly body: object;
  readonly idOf?: (item: Item) => string;
}

const sourceOf = <Item>({
  path,
  listField,
  read,
  body,
}: FuturesRecords<Item>): RecordSource<Item> => ({
  path,
  request: ({ page, size }) => ({ body: { ...body, page, limit: size } }),
  listField,
  countField: 'count',
  size: 10,
  read,
});

/** Returns records of the futures account for `usePagedList`. */
export const futuresRecordsQuery = <Item extends object>(records: FuturesRecords<Item>) =>
  pagedRecordsQuery({
    queryKey: ['futuresRecords', records.path, records.body],
    ...(records.idOf && { idOf: records.idOf }),
    ...sourceOf(records),
  });

const MAX_PAGE_SIZE = 100;

/** Fetches the latest records, to look for a particular one. Throws if that fails. */
export const fetchFuturesRecords = async <Item>(
  records: FuturesRecords<Item>,
): Promise<readonly Item[]> =>
  (await fetchRecords(sourceOf(records), { size: MAX_PAGE_SIZE })).items;

/** Searches the latest few hundred records for these IDs. Throws if that fails. */
export const findFuturesRecords = <Item extends { readonly id: string }>(
  records: FuturesRecords<Item>,
  ids: readonly string[],
): Promise<readonly Item[]> => findRecords(sourceOf(records), ids);
