import { pagedQuery, readPage } from '@/data/paging';
import { anything, integer, list, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const SIZE = 10;

interface RecordSource<Item> {
  readonly path: string;
  /** The name of the list in the answer. */
  readonly list: string;
  readonly body: object;
  readonly read: Reader<Item>;
  readonly idOf: (item: Item) => string | number;
}

/** For `usePagedList`: records of the futures account, which all come in the same way. */
export function futuresRecordList<Item>({
  path,
  list: name,
  body,
  read,
  idOf,
}: RecordSource<Item>) {
  const readAnswer = record({ count: optional(integer, 0), [name]: optional(list(anything), []) });
  return pagedQuery({
    queryKey: ['futuresRecords', path, body],
    firstPage: 1,
    idOf,
    staleTime: 0,
    async load(page, signal) {
      const request = { body: { ...body, page, limit: SIZE }, read: readAnswer, signal };
      const answer = dataOrThrow(await post(path, request));
      const sent = answer[name] as readonly unknown[];
      return readPage(sent, read, { page, size: SIZE, total: answer.count as number });
    },
  });
}
