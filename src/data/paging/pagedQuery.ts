import {
  type InfiniteData,
  infiniteQueryOptions,
  type Query,
  type QueryKey,
} from '@tanstack/react-query';
import { isAtRest } from './isAtRest';

/** One page as the exchange gave it. */
export interface Page<Item> {
  readonly page: number;
  readonly items: readonly Item[];
  /** By what each record that was sent is known again on another page, also one that isn't listed. */
  readonly marks: readonly string[];
  /** Whether it holds as many as a page can: where nobody counts them, others may follow. */
  readonly isFull: boolean;
  /** How many there are in all, where the exchange counts them. */
  readonly total?: number | undefined;
}

/**
 * An exchange that knows no end sends its last page again and again. Known records alone don't tell: new ones may
 * have pushed them on since the list was opened, but seldom by whole pages, and never without being counted.
 */
export function isRepeated(pages: readonly Page<unknown>[]): boolean {
  const last = pages.at(-1);
  return pages
    .slice(0, -1)
    .some(
      ({ marks, total }) =>
        total === last?.total && last?.marks.every((mark) => marks.includes(mark)),
    );
}

/** Pages may hold fewer than were asked for: only all of them tell whether the counted ones are there. */
export function nextPageAfter(pages: readonly Page<unknown>[]): number | null {
  const last = pages.at(-1);
  if (!last?.marks.length || isRepeated(pages)) return null;
  const held = pages.reduce((sum, { marks }) => sum + marks.length, 0);
  const hasMore = last.total ? held < last.total : last.isFull;
  return hasMore ? last.page + 1 : null;
}

interface PagedSource<Item> {
  readonly queryKey: QueryKey;
  readonly firstPage: number;
  readonly load: (page: number, signal: AbortSignal) => Promise<Page<Item>>;
  /** Records that arrive while the user reads push others onto the next page: by this each is shown once. */
  readonly idOf: (item: Item) => string | number;
  /** For what can't be asked for: which of all pages are shown, and in which order. */
  readonly arrange?: ((items: readonly Item[]) => readonly Item[]) | undefined;
  readonly staleTime?: number;
  readonly enabled?: boolean;
}

/** What a page lists carries the name of its row along. */
export const rowIdOf = (item: unknown): string => (item as { readonly rowId: string }).rowId;

/** Whatever one answer lists is listed, also what has the same id twice: the second gets a number. */
function nameRows<Item>(items: readonly Item[], idOf: (item: Item) => string | number): Item[] {
  const times = new Map<string, number>();
  return items.map((item) => {
    const id = String(idOf(item));
    const time = (times.get(id) ?? 0) + 1;
    times.set(id, time);
    return { ...item, rowId: time === 1 ? id : `${id} (${time})` };
  });
}

function joinPages<Item>({ pages }: InfiniteData<Page<Item>, number>): Item[] {
  const seen = new Set<string>();
  return pages.flatMap(({ items }) =>
    items.filter((item) => !seen.has(rowIdOf(item)) && seen.add(rowIdOf(item))),
  );
}

/** Whoever comes back to older records finds them as they were, unless something has changed one of them. */
const asksAnew = (query: Pick<Query, 'state'>) => isAtRest(query) || query.state.isInvalidated;

/** Names a record list for `usePagedList`: key, request and stale time in one place. */
export const pagedQuery = <Item extends object>({
  firstPage,
  load,
  idOf,
  arrange,
  ...options
}: PagedSource<Item>) =>
  infiniteQueryOptions({
    refetchOnMount: asksAnew,
    refetchOnWindowFocus: asksAnew,
    refetchOnReconnect: asksAnew,
    ...options,
    initialPageParam: firstPage,
    queryFn: async ({ pageParam, signal }): Promise<Page<Item>> => {
      const page = await load(pageParam as number, signal);
      return { ...page, items: nameRows(page.items, idOf) };
    },
    getNextPageParam: (_: unknown, pages: readonly Page<Item>[]) => nextPageAfter(pages),
    select: arrange
      ? (data: InfiniteData<Page<Item>, number>) => [...arrange(joinPages(data))]
      : joinPages<Item>,
  });

export type PagedQuery<Item extends object> = ReturnType<typeof pagedQuery<Item>>;
