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

interface PageRequest {
  /** As the exchange counts pages, see `firstPage`. */
  readonly page: number;
  readonly size: number;
}

/** List at the exchange that is loaded page by page. */
export interface RecordSource<Item> {
  readonly path: string;
  /**
   * Returns the request for a page, with the exchange's parameter names: `({ page, size }) => ({
   * query: { page, limit: size } })`.
   */
  readonly request: (pageRequest: PageRequest) => Partial<Pick<SendOptions, 'query' | 'body'>>;
  /** Field that contains the list. The exchange leaves it out if there are no records. */
  readonly listField: string;
  /**
   * Field that contains the total number of records, if the exchange sends it. Otherwise more pages
   * may follow each full page.
   */
  readonly countField?: string;
  /**
   * Whether `countField` may contain the number of records on the page. If so, more pages may
   * follow a full one.
   */
  readonly isCountOfPage?: boolean;
  /**
   * Returns the object that contains `listField` and `countField`, if they are nested in the
   * response.
   */
  readonly unwrap?: Reader<Readonly<Record<string, unknown>>>;
  /**
   * Parses a record. `place` is its position counted from the oldest record, which doesn't change
   * when new ones are added, and can identify a record without an ID. If the exchange sends no
   * total, `place` is 0 or less, and counts from the newest record.
   */
  readonly read: (record: unknown, place: number) => Item;
  /** Filters and sorts the records, for criteria that the exchange doesn't support. */
  readonly arrange?: (items: readonly Item[]) => readonly Item[];
  /** Number of the first page at the exchange. 1 by default. */
  readonly firstPage?: number;
  readonly size?: number;
  /** If the exchange sends no total: number of records from which a page counts as full. */
  readonly minFullSize?: number;
}

interface PageOptions {
  readonly page?: number | undefined;
  readonly size?: number | undefined;
  readonly signal?: AbortSignal | undefined;
}

const DEFAULT_PAGE_SIZE = 20;
const readResponse = dictionary(anything);

/**
 * For `unwrap`: reads anything but a list as an empty one. Don't use it for look-ups, where an
 * empty list means that an action hasn't gone through.
 */
export const listOrEmpty =
  (name: string): Reader<Readonly<Record<string, unknown>>> =>
  (value) => {
    const response = readResponse(value);
    return Array.isArray(response[name]) ? response : { ...response, [name]: null };
  };

const readList = optional(list(anything), []);

/**
 * Returns a text for each record by which it is recognized: its ID, as other fields may change, or
 * the whole record if several have the same ID.
 */
function recordKeysOf(rawRecords: readonly unknown[]): string[] {
  const ids = rawRecords.map((record) => (isRecord(record) && record.id) || record);
  const keySources = new Set(ids).size < ids.length ? rawRecords : ids;
  return keySources.map((keySource) => JSON.stringify(keySource));
}

/**
 * Fetches one page. Records that can't be parsed are left out, but count for the length of the
 * page.
 */
export async function fetchRecords<Item>(
  source: RecordSource<Item>,
  {
    page = source.firstPage ?? 1,
    size = source.size ?? DEFAULT_PAGE_SIZE,
    signal,
  }: PageOptions = {},
): Promise<Page<Item>> {
  const {
    path,
    request,
    unwrap = readResponse,
    arrange = (items) => items,
    firstPage = 1,
  } = source;
  const options = { ...request({ page, size }), read: unwrap, signal };
  const response = dataOrThrow(await (options.body ? post(path, options) : get(path, options)), {});
  const rawRecords = readList(response[source.listField]);
  const reportedCount = integerOrNull(source.countField && response[source.countField]);
  // With `isCountOfPage`, the number is a total only if it is larger than the number of records on
  // the page.
  const total =
    source.isCountOfPage && (reportedCount ?? 0) <= rawRecords.length ? 0 : (reportedCount ?? 0);
  // If there are no records, the exchange may leave out the total.
  const hasNoRecords = Boolean(source.countField) && rawRecords.length === 0 && page === firstPage;
  const offset = (page - firstPage) * size;
  const read = lenientList<Item>((entry) => {
    const [index, record] = entry as [number, unknown];
    return source.read(record, total - offset - index);
  });
  const records = [...rawRecords.entries()].filter(([, record]) => record !== null);
  const fullSize = Math.min(
    size,
    source.minFullSize ?? size,
    integerOrNull(response.pageSize) || size,
  );
  return {
    page,
    items: arrange(read(records)),
    recordKeys: recordKeysOf(rawRecords),
    isFull: rawRecords.length >= fullSize,
    ...((total > 0 || hasNoRecords) && { total }),
  };
}

/** Returns the records of all pages: `for await (const coupon of everyRecord(source)) …` */
export async function* everyRecord<Item>(
  source: RecordSource<Item>,
  { size, signal }: Omit<PageOptions, 'page'> = {},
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
  /**
   * Returns the exchange's ID of a record, or null if it has none. Don't make one up:
   * `pagedRecordsQuery` then identifies the record itself.
   */
  readonly idOf?: (item: Item) => string | number | null;
}

/**
 * Defines a record list for `usePagedList` that is reloaded whenever it is opened. Records without
 * an ID can be identical, so they are identified by their place if the exchange sends a total, and
 * otherwise by their whole content.
 */
export function pagedRecordsQuery<Item extends object>({
  queryKey,
  idOf = () => null,
  arrange,
  ...source
}: RecordPages<Item>) {
  const ids = new WeakMap<Item, string>();
  const read = (rawRecord: unknown, place: number) => {
    const item = source.read(rawRecord, place);
    const id = idOrEmpty(idOf(item));
    ids.set(item, id || (place > 0 ? `place ${place}` : JSON.stringify(rawRecord)));
    return item;
  };
  return pagedQuery<Item>({
    queryKey,
    firstPage: source.firstPage ?? 1,
    idOf: (item) => ids.get(item) ?? '',
    arrange,
    staleTime: 0,
    load: (page, signal) => fetchRecords({ ...source, read }, { page, signal }),
  });
}
