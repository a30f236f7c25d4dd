import { type RecordSource, recordPages } from '@/data/paging';

interface FuturesRecords<Item> extends Pick<RecordSource<Item>, 'path' | 'list' | 'read'> {
  readonly body: object;
  readonly idOf: (item: Item) => string | number;
}

/** For `usePagedList`: records of the futures account, which all come in the same way. */
export const futuresRecordList = <Item>({ body, ...source }: FuturesRecords<Item>) =>
  recordPages({
    queryKey: ['futuresRecords', source.path, body],
    ask: ({ page, size }) => ({ body: { ...body, page, limit: size } }),
    count: 'count',
    size: 10,
    ...source,
  });
