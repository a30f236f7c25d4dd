import { everyRecord, fetchRecords, type RecordSource, recordPages } from '@/data/paging';
import { anything, dictionary, type Reader } from '@/lib/read';

interface CopyingSource<Item> {
  readonly path: string;
  readonly method: 'GET' | 'POST';
  readonly params?: object;
  readonly size?: number;
  readonly read: (sent: unknown, place: number) => Item;
}

const readAnswer = dictionary(anything);

/** The number of all records has either name. */
const unfold: Reader<Readonly<Record<string, unknown>>> = (value) => {
  const answer = readAnswer(value);
  return { ...answer, total: answer.count ?? answer.total };
};

/** The lists of copy trading all come in the same way, some of them by GET. */
const sourceOf = <Item>({
  path,
  method,
  params,
  size = 10,
  read,
}: CopyingSource<Item>): RecordSource<Item> => ({
  path,
  ask: ({ page, size: pageSize }) => ({
    [method === 'GET' ? 'query' : 'body']: { ...params, page, pageSize },
  }),
  list: 'list',
  count: 'total',
  unfold,
  read,
  size,
});

/** With this begin the keys of all that tells of copies and their money. */
export const copyingKey = 'copying';

interface CopyingList<Item> extends CopyingSource<Item> {
  /** None for records without ids. */
  readonly idOf?: (item: Item) => string;
  /** Only what is older is shown, by the time that `timeOf` tells: it can't be asked for. */
  readonly before?: number | null;
  readonly timeOf?: (item: Item) => number | null;
}

/** For `usePagedList`. */
export const copyingList = <Item extends object>({
  idOf = () => '',
  before = null,
  timeOf = () => null,
  ...source
}: CopyingList<Item>) =>
  recordPages<Item>({
    ...sourceOf(source),
    ...(before !== null && {
      arrange: (items: readonly Item[]) => items.filter((item) => (timeOf(item) ?? 0) < before),
    }),
    queryKey: [copyingKey, source.path, source.params, before],
    idOf,
  });

/** The first page of them. */
export const askFirst = async <Item>(source: CopyingSource<Item>) =>
  (await fetchRecords(sourceOf(source))).items;

/** Whether there are any, also of those that can't be read. The list says so: a count may be left out, or 0. */
export const askIfAny = async <Item>(source: CopyingSource<Item>): Promise<boolean> =>
  (await fetchRecords(sourceOf(source))).marks.length > 0;

/** The first one of its kind, however many pages that takes. */
export async function askFor<Item>(
  source: CopyingSource<Item>,
  isIt: (item: Item) => boolean,
  signal?: AbortSignal,
): Promise<Item | null> {
  for await (const item of everyRecord(sourceOf(source), { signal })) if (isIt(item)) return item;
  return null;
}

/** All of them, however many pages that takes. */
export async function askAll<Item>(
  source: CopyingSource<Item>,
  signal?: AbortSignal,
): Promise<Item[]> {
  const items: Item[] = [];
  for await (const item of everyRecord(sourceOf(source), { signal })) items.push(item);
  return items;
}
