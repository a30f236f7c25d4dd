import { fetchRecords, findRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';

interface FuturesRecordSource<Item>
  extends Pick<RecordSource<Item>, 'path' | 'listField' | 'read'> {
  readonly body: object;
  readonly idOf?: (item: Item) => string;
}

const toPagedSource = <Item>({
  path,
  listField,
  read,
  body,
}: FuturesRecordSource<Item>): RecordSource<Item> => ({
  path,
  request: ({ page, size }) => ({ body: { ...body, page, limit: size } }),
  listField,
  countField: 'count',
  size: 10,
  read,
});

/** Records of the futures account, for `usePagedList`. */
export const futuresRecordsQuery = <Item extends object>(source: FuturesRecordSource<Item>) =>
  pagedRecordsQuery({
    queryKey: ['futuresRecords', source.path, source.body],
    ...(source.idOf && { idOf: source.idOf }),
    ...toPagedSource(source),
  });

const MAX_PAGE_SIZE = 100;

/** Fetches the latest records, to look for a particular one. Throws if that fails. */
export const fetchFuturesRecords = async <Item>(
  source: FuturesRecordSource<Item>,
): Promise<readonly Item[]> =>
  (await fetchRecords(toPagedSource(source), { size: MAX_PAGE_SIZE })).items;

/** Searches the latest few hundred records for these IDs. Throws if that fails. */
export const findFuturesRecords = <Item extends { readonly id: string }>(
  source: FuturesRecordSource<Item>,
  ids: readonly string[],
): Promise<readonly Item[]> => findRecords(toPagedSource(source), ids);
