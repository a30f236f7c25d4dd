import {
  type InfiniteData,
  infiniteQueryOptions,
  type Query,
  type QueryKey,
} from '@tanstack/react-query';
import { canAutoReload } from './canAutoReload';

/** One page of records, as the exchange returned it. */
export interface Page<Item> {
  readonly page: number;
  readonly items: readonly Item[];
  /**
   * Text that identifies each received record, to recognize it on another page. Includes records
   * that aren't shown.
   */
  readonly recordKeys: readonly string[];
  /**
   * Whether the page has the maximum number of records. If the exchange sends no total, more pages
   * may then follow.
   */
  readonly isFull: boolean;
  /** Total number of records, if the exchange sends it. */
  readonly total?: number | undefined;
}

/**
 * Returns whether the last page repeats an earlier one. Some endpoints have no end, and send their
 * last page again and again. New records can also push known ones onto the next page, but rarely a
 * whole page of them, and then the total changes as well.
 */
export function isRepeated(pages: readonly Page<unknown>[]): boolean {
  const last = pages.at(-1);
  return pages
    .slice(0, -1)
    .some(
      ({ recordKeys, total }) =>
        total === last?.total &&
        last?.recordKeys.every((recordKey) => recordKeys.includes(recordKey)),
    );
}

/**
 * Returns the number of the next page, or null at the end. Pages may be shorter than requested, so
 * the total is compared with all records received so far.
 */
export function nextPageAfter(pages: readonly Page<unknown>[]): number | null {
  const last = pages.at(-1);
  if (!last?.recordKeys.length || isRepeated(pages)) return null;
  const receivedCount = pages.reduce((sum, { recordKeys }) => sum + recordKeys.length, 0);
  const hasMore = last.total ? receivedCount < last.total : last.isFull;
  return hasMore ? last.page + 1 : null;
}

interface PagedSource<Item> {
  readonly queryKey: QueryKey;
  readonly firstPage: number;
  readonly load: (page: number, signal: AbortSignal) => Promise<Page<Item>>;
  /**
   * Returns the ID of a record, to remove duplicates: new records push others onto the next page
   * while the user reads.
   */
  readonly idOf: (item: Item) => string | number;
  /**
   * Filters and sorts the records of all loaded pages, for criteria that the exchange doesn't
   * support.
   */
  readonly arrange?: ((items: readonly Item[]) => readonly Item[]) | undefined;
  readonly staleTime?: number;
  readonly enabled?: boolean;
}

/** Returns the React key that `addRowIds` has added to a record. */
export const rowIdOf = (item: unknown): string => (item as { readonly rowId: string }).rowId;

/**
 * Adds a unique `rowId` to each item. All items of one response are shown, even if two of them have
 * the same ID: the second gets a number.
 */
function addRowIds<Item>(items: readonly Item[], idOf: (item: Item) => string | number): Item[] {
  const counts = new Map<string, number>();
  return items.map((item) => {
    const id = String(idOf(item));
    const count = (counts.get(id) ?? 0) + 1;
    counts.set(id, count);
    return { ...item, rowId: count === 1 ? id : `${id} (${count})` };
  });
}

function joinPages<Item>({ pages }: InfiniteData<Page<Item>, number>): Item[] {
  const seen = new Set<string>();
  return pages.flatMap(({ items }) =>
    items.filter((item) => !seen.has(rowIdOf(item)) && seen.add(rowIdOf(item))),
  );
}

/**
 * Returns whether to refetch a list when the user comes back to it. If they were reading older
 * records, the list stays as it was, unless something has changed one of them.
 */
const shouldRefetch = (query: Pick<Query, 'state'>) =>
  canAutoReload(query) || query.state.isInvalidated;

/** Defines a record list for `usePagedList`: key, request and stale time in one place. */
export const pagedQuery = <Item extends object>({
  firstPage,
  load,
  idOf,
  arrange,
  ...options
}: PagedSource<Item>) =>
  infiniteQueryOptions({
    refetchOnMount: shouldRefetch,
    refetchOnWindowFocus: shouldRefetch,
    refetchOnReconnect: shouldRefetch,
    ...options,
    initialPageParam: firstPage,
    queryFn: async ({ pageParam, signal }): Promise<Page<Item>> => {
      const page = await load(pageParam as number, signal);
      return { ...page, items: addRowIds(page.items, idOf) };
    },
    getNextPageParam: (_: unknown, pages: readonly Page<Item>[]) => nextPageAfter(pages),
    select: arrange
      ? (data: InfiniteData<Page<Item>, number>) => [...arrange(joinPages(data))]
      : joinPages<Item>,
  });

export type PagedQuery<Item extends object> = ReturnType<typeof pagedQuery<Item>>;
