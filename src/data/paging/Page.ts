/** One page as the exchange gave it. The key of the next one is a number, a cursor, or none. */
export interface Page<Item, PageKey = number> {
  readonly items: readonly Item[];
  readonly nextPage: PageKey | null;
}

/**
 * For lists numbered from 1. Where the exchange counts all records the count decides whether more
 * follow, elsewhere a full page does.
 */
export function numberedPage<Item>(
  items: readonly Item[],
  { page, size, total }: { page: number; size: number; total?: number },
): Page<Item> {
  const full =
    total === undefined ? items.length >= size : (page - 1) * size + items.length < total;
  return { items, nextPage: full && items.length > 0 ? page + 1 : null };
}
