import { badParameter, integerField } from './readBody';

const MAX_PAGE_SIZE = 1000;

/** Names of the fields for page number and page size in the request, and their defaults. */
interface PageFields {
  readonly number?: string;
  readonly size?: string;
  readonly defaultSize?: number;
  /** Maximum page size, even if the request asks for more. */
  readonly maxSize?: number;
  /** Number of the first page. */
  readonly first?: 0 | 1;
  /**
   * Whether the response contains the page size or the number of pages. Only then may pages be
   * smaller than requested.
   */
  readonly hasPageInfo?: boolean;
}

const SMALL_PAGE_SIZE = 7;
const requestsWithSmallPages = new WeakSet<object>();

/**
 * For the scenario "sparse answers": makes `readPage` return smaller pages for these requests if
 * `hasPageInfo` is set, and the last page again after the end of the list.
 */
export function forceSmallerPages(...requests: readonly object[]) {
  for (const fields of requests) requestsWithSmallPages.add(fields);
}

/** Reads which page of a list a request asks for. Usage: `readPage(body).of(records)`. */
export function readPage(fields: Record<string, unknown>, names: PageFields = {}) {
  const { number: numberName = 'page', size: sizeName = 'pageSize', first = 1 } = names;
  const number = integerField(fields, numberName, first);
  const requestedSize = integerField(fields, sizeName, names.defaultSize ?? 10);
  if (number < first) throw badParameter(numberName);
  if (requestedSize < 1 || requestedSize > MAX_PAGE_SIZE) throw badParameter(sizeName);
  const isSparse = requestsWithSmallPages.has(fields);
  const sparseSize = isSparse && names.hasPageInfo ? SMALL_PAGE_SIZE : requestedSize;
  const size = Math.min(requestedSize, names.maxSize ?? requestedSize, sparseSize);
  const start = (number - first) * size;
  const lastStart = (items: readonly unknown[]) =>
    Math.floor(Math.max(0, items.length - 1) / size) * size;
  return {
    number,
    size,
    of: <Item>(items: readonly Item[]): readonly Item[] => {
      const from = isSparse ? Math.min(start, lastStart(items)) : start;
      return items.slice(from, from + size);
    },
    /** Number of pages. */
    countOf: (items: readonly unknown[]): number => Math.ceil(items.length / size),
  };
}
