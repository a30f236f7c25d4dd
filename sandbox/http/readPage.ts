import { badParameter, integerField } from './readBody';

const MAX_PAGE_SIZE = 1000;

interface PageOptions {
  /** Field of the request that contains the page number. The default is `page`. */
  readonly numberField?: string;
  /** Field of the request that contains the page size. The default is `pageSize`. */
  readonly sizeField?: string;
  readonly defaultSize?: number;
  /** Maximum page size, even if more is requested. */
  readonly maxSize?: number;
  /** Number of the first page. */
  readonly firstPage?: 0 | 1;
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

/** Reads which page of a list is requested. Usage: `readPage(body).of(records)`. */
export function readPage(fields: Record<string, unknown>, options: PageOptions = {}) {
  const { numberField = 'page', sizeField = 'pageSize', firstPage = 1 } = options;
  const number = integerField(fields, numberField, firstPage);
  const requestedSize = integerField(fields, sizeField, options.defaultSize ?? 10);
  if (number < firstPage) throw badParameter(numberField);
  if (requestedSize < 1 || requestedSize > MAX_PAGE_SIZE) throw badParameter(sizeField);
  const isSparse = requestsWithSmallPages.has(fields);
  const sparseSize = isSparse && options.hasPageInfo ? SMALL_PAGE_SIZE : requestedSize;
  const size = Math.min(requestedSize, options.maxSize ?? requestedSize, sparseSize);
  const start = (number - firstPage) * size;
  const lastStart = (items: readonly unknown[]) =>
    Math.floor(Math.max(0, items.length - 1) / size) * size;
  return {
    number,
    size,
    of: <Item>(items: readonly Item[]): readonly Item[] => {
      const from = isSparse ? Math.min(start, lastStart(items)) : start;
      return items.slice(from, from + size);
    },
    pageCountOf: (items: readonly unknown[]): number => Math.ceil(items.length / size),
  };
}
