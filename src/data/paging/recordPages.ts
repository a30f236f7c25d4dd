import type { QueryKey } from '@tanstack/react-query';
import {
  anything,
  dictionary,
  idOrEmpty,
  integerOrNull,
  isRecord,
  lenientList,
  list,
  optional,
  type Reader,
} from '@/lib/read';
import { dataOrThrow, get, post, type SendOptions } from '@/net/http';
import { isRepeated, nextPageAfter, type Page, pagedQuery } from './pagedQuery';

interface PagePlace {
  /** As the exchange counts it. */
  readonly page: number;
  readonly size: number;
}

/** A list of the exchange, each page of which is asked for in the same way. */
export interface RecordSource<Item> {
  readonly path: string;
  /** What is asked for, under the exchange's names: `({ page, size }) => ({ page, limit: size })`. */
  readonly ask: (place: PagePlace) => Partial<Pick<SendOptions, 'query' | 'body'>>;
  /** The exchange's name of the list; it is left out where there is nothing. */
  readonly list: string;
  /** And of the number of all records, where it tells that: elsewhere a full page has others behind it. */
  readonly count?: string;
  /** That may be the number of those on the page: then a full one has others behind it, whatever it says. */
  readonly countsPage?: boolean;
  /** Where both stand deeper in the answer. */
  readonly unfold?: Reader<Readonly<Record<string, unknown>>>;
  /**
   * A record is told its place, counted from the oldest one, which stays the same when others come on top: it has
   * no better name, now and then. Where the exchange doesn't count, places are below 1 and count from the latest.
   */
  readonly read: (record: unknown, place: number) => Item;
  /** For what can't be asked for: which are shown, and in which order. */
  readonly arrange?: (items: readonly Item[]) => readonly Item[];
  /** Where the exchange begins to count. */
  readonly firstPage?: number;
  readonly size?: number;
  /** Where nothing is counted: a page may hold as few as these, and others follow all the same. */
  readonly leastSize?: number;
}

interface Asked {
  readonly page?: number | undefined;
  readonly size?: number | undefined;
  readonly signal?: AbortSignal | undefined;
}

const SIZE = 20;
const readAnswer = dictionary(anything);

/**
 * To `unfold` answers in which anything but a list stands for none. Not where lost changes are looked up: there
 * "none" says that nothing has come about.
 */
export const listOrNone =
  (name: string): Reader<Readonly<Record<string, unknown>>> =>
  (value) => {
    const answer = readAnswer(value);
    return Array.isArray(answer[name]) ? answer : { ...answer, [name]: null };
  };

const readList = optional(list(anything), []);

/** By its id each is known again, whatever else of it has changed; where several share one, by all that is sent. */
function marksOf(sent: readonly unknown[]): string[] {
  const ids = sent.map((record) => (isRecord(record) && record.id) || record);
  const marks = new Set(ids).size < ids.length ? sent : ids;
  return marks.map((mark) => JSON.stringify(mark));
}

/** One page, for who looks for a record. A broken one hides itself, and counts all the same. */
export async function fetchRecords<Item>(
  source: RecordSource<Item>,
  { page = source.firstPage ?? 1, size = source.size ?? SIZE, signal }: Asked = {},
): Promise<Page<Item>> {
  const { path, ask, unfold = readAnswer, arrange = (items) => items, firstPage = 1 } = source;
  const asked = { ...ask({ page, size }), read: unfold, signal };
  const answer = dataOrThrow(await (asked.body ? post(path, asked) : get(path, asked)), {});
  const sent = readList(answer[source.list]);
  const counted = integerOrNull(source.count && answer[source.count]);
  // Where that may be only what the page holds, more than that are all.
  const total = source.countsPage && (counted ?? 0) <= sent.length ? 0 : (counted ?? 0);
  // Where there is nothing, an exchange that counts may leave out that it is 0.
  const isNone = Boolean(source.count) && sent.length === 0 && page === firstPage;
  const before = (page - firstPage) * size;
  const read = lenientList<Item>((entry) => {
    const [index, record] = entry as [number, unknown];
    return source.read(record, total - before - index);
  });
  const records = [...sent.entries()].filter(([, record]) => record !== null);
  const fullSize = Math.min(size, source.leastSize ?? size, integerOrNull(answer.pageSize) || size);
  return {
    page,
    items: arrange(read(records)),
    marks: marksOf(sent),
    isFull: sent.length >= fullSize,
    ...((total > 0 || isNone) && { total }),
  };
}

/** However many pages that takes: `for await (const coupon of everyRecord(source)) …` */
export async function* everyRecord<Item>(
  source: RecordSource<Item>,
  { size, signal }: Omit<Asked, 'page'> = {},
): AsyncGenerator<Item, void, undefined> {
  const pages: Page<Item>[] = [];
  for (let page: number | null = source.firstPage ?? 1; page !== null; ) {
    const found: Page<Item> = await fetchRecords(source, { page, size, signal });
    pages.push(found);
    if (!isRepeated(pages)) yield* found.items;
    page = nextPageAfter(pages);
  }
}

interface RecordPages<Item> extends RecordSource<Item> {
  readonly queryKey: QueryKey;
  /** Only the exchange's own id, if a record has one: others are told apart here. */
  readonly idOf?: (item: Item) => string | number | null;
}

/**
 * Such a list for `usePagedList`, asked for anew whenever it is opened. Records can be alike in everything: one
 * without an id goes by its place, where all are counted, and elsewhere by all that it tells.
 */
export function recordPages<Item extends object>({
  queryKey,
  idOf = () => null,
  arrange,
  ...source
}: RecordPages<Item>) {
  const names = new WeakMap<Item, string>();
  const read = (sent: unknown, place: number) => {
    const item = source.read(sent, place);
    const id = idOrEmpty(idOf(item));
    names.set(item, id || (place > 0 ? `place ${place}` : JSON.stringify(sent)));
    return item;
  };
  return pagedQuery<Item>({
    queryKey,
    firstPage: source.firstPage ?? 1,
    idOf: (item) => names.get(item) ?? '',
    arrange,
    staleTime: 0,
    load: (page, signal) => fetchRecords({ ...source, read }, { page, signal }),
  });
}
