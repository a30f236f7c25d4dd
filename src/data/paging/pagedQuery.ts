import { type InfiniteData, infiniteQueryOptions, type QueryKey } from '@tanstack/react-query';

/** One page as the exchange gave it. The key of the next one is a number, a cursor, or none. */
export interface Page<Item, PageKey = number> {
  readonly items: readonly Item[];
  readonly nextPage: PageKey | null;
  /** How many there are in all, where the exchange counts them. */
  readonly total?: number | undefined;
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

interface PagedSource<Item, PageKey> {
  readonly queryKey: QueryKey;
  readonly firstPage: PageKey;
  readonly load: (page: PageKey, signal: AbortSignal) => Promise<Page<Item, PageKey>>;
  /** Records that arrive while the user reads push others onto the next page: each is shown once. */
  readonly idOf: (item: Item) => string | number;
  readonly staleTime?: number;
  readonly enabled?: boolean;
}

interface LoadedPage<Item, PageKey> extends Page<Item, PageKey> {
  readonly ids: readonly (string | number)[];
}

function joinPages<Item, PageKey>({
  pages,
}: InfiniteData<LoadedPage<Item, PageKey>, PageKey>): Item[] {
  const seen = new Set<string | number>();
  return pages.flatMap(({ items, ids }) =>
    items.filter((_, index) => {
      const id = ids[index] as string | number;
      return !seen.has(id) && seen.add(id);
    }),
  );
}

/** Names a record list for `usePagedList`: key, request and stale time in one place. */
export const pagedQuery = <Item, PageKey = number>({
  firstPage,
  load,
  idOf,
  ...options
}: PagedSource<Item, PageKey>) =>
  infiniteQueryOptions({
    ...options,
    initialPageParam: firstPage,
    queryFn: async ({ pageParam, signal }): Promise<LoadedPage<Item, PageKey>> => {
      const page = await load(pageParam as PageKey, signal);
      return { ...page, ids: page.items.map(idOf) };
    },
    getNextPageParam: (last: LoadedPage<Item, PageKey>) => last.nextPage,
    select: joinPages<Item, PageKey>,
  });

export type PagedQuery<Item, PageKey> = ReturnType<typeof pagedQuery<Item, PageKey>>;
