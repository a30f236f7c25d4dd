import { type InfiniteData, infiniteQueryOptions, type QueryKey } from '@tanstack/react-query';

/** One page as the exchange gave it. The key of the next one is a number, a cursor, or none. */
export interface Page<Item, PageKey = number> {
  readonly items: readonly Item[];
  readonly nextPage: PageKey | null;
  /** How many there are in all, where the exchange counts them. */
  readonly total?: number | undefined;
  readonly sent?: SentRecords;
}

interface SentRecords {
  /** By what each of them is known again on another page, also one that isn't listed. */
  readonly marks: readonly string[];
  /** How many all pages hold, where the exchange says it. */
  readonly ofAll: number | undefined;
}

interface PageNumber {
  readonly page: number;
  readonly size: number;
  readonly total?: number;
}

/**
 * For lists numbered from 1. Where the exchange counts all records the count decides whether more
 * follow, elsewhere a full page does.
 */
export function numberedPage<Item>(
  items: readonly Item[],
  { page, size, total }: PageNumber,
): Page<Item> {
  const full =
    total === undefined ? items.length >= size : (page - 1) * size + items.length < total;
  return { items, nextPage: full && items.length > 0 ? page + 1 : null };
}

/**
 * Which one follows these. Pages may hold fewer than were asked for, so that only all of them tell whether the
 * counted ones are there; and a list ends at a page that brings nothing new, whatever the exchange says.
 */
export function nextPageAfter<PageKey>(pages: readonly Page<unknown, PageKey>[]): PageKey | null {
  const last = pages.at(-1);
  if (!last?.sent) return last?.nextPage ?? null;
  const { marks, ofAll = Number.POSITIVE_INFINITY } = last.sent;
  const earlier = pages.slice(0, -1).flatMap(({ sent }) => sent?.marks ?? []);
  const known = new Set(earlier);
  const isNew = marks.some((mark) => !known.has(mark));
  return isNew && earlier.length + marks.length < ofAll ? last.nextPage : null;
}

interface PagedSource<Item, PageKey> {
  readonly queryKey: QueryKey;
  readonly firstPage: PageKey;
  readonly load: (page: PageKey, signal: AbortSignal) => Promise<Page<Item, PageKey>>;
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

function joinPages<Item, PageKey>({ pages }: InfiniteData<Page<Item, PageKey>, PageKey>): Item[] {
  const seen = new Set<string>();
  return pages.flatMap(({ items }) =>
    items.filter((item) => !seen.has(rowIdOf(item)) && seen.add(rowIdOf(item))),
  );
}

/** Names a record list for `usePagedList`: key, request and stale time in one place. */
export const pagedQuery = <Item extends object, PageKey = number>({
  firstPage,
  load,
  idOf,
  arrange,
  ...options
}: PagedSource<Item, PageKey>) =>
  infiniteQueryOptions({
    ...options,
    initialPageParam: firstPage,
    queryFn: async ({ pageParam, signal }): Promise<Page<Item, PageKey>> => {
      const page = await load(pageParam as PageKey, signal);
      return { ...page, items: nameRows(page.items, idOf) };
    },
    getNextPageParam: (_: unknown, pages: readonly Page<Item, PageKey>[]) => nextPageAfter(pages),
    select: arrange
      ? (data: InfiniteData<Page<Item, PageKey>, PageKey>) => [...arrange(joinPages(data))]
      : joinPages<Item, PageKey>,
  });

export type PagedQuery<Item extends object, PageKey> = ReturnType<typeof pagedQuery<Item, PageKey>>;
