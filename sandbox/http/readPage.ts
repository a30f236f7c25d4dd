import { badParameter, integerField } from './readBody';

const MOST_ENTRIES = 1000;

/** Names of the fields for page number and page size in the request, and their defaults. */
interface PageFields {
  readonly number?: string;
  readonly size?: string;
  readonly usualSize?: number;
  /** Maximum page size, even if the request asks for more. */
  readonly mostEntries?: number;
  /** Number of the first page. */
  readonly first?: 0 | 1;
  /**
   * Whether the response contains the page size or the number of pages. Only then may pages be
   * smaller than requested.
   */
  readonly isTold?: boolean;
}

const FEWER = 7;
const ofFewer = new WeakSet<object>();

/**
 * For the scenario "sparse answers": makes `readPage` return smaller pages for these requests if
 * `isTold` is set, and the last page again after the end of the list.
 */
export function forceSmallerPages(...requests: readonly object[]) {
  for (const fields of requests) ofFewer.add(fields);
}

/** Reads which page of a list a request asks for. Usage: `readPage(body).of(records)`. */
export function readPage(fields: Record<string, unknown>, names: PageFields = {}) {
  const { number: numberName = 'page', size: sizeName = 'pageSize', first = 1 } = names;
  const number = integerField(fields, numberName, first);
  const asked = integerField(fields, sizeName, names.usualSize ?? 10);
  if (number < first) throw badParameter(numberName);
  if (asked < 1 || asked > MOST_ENTRIES) throw badParameter(sizeName);
  const repeats = ofFewer.has(fields);
  const most = repeats && names.isTold ? FEWER : asked;
  const size = Math.min(asked, names.mostEntries ?? asked, most);
  const start = (number - first) * size;
  const lastStart = (items: readonly unknown[]) =>
    Math.floor(Math.max(0, items.length - 1) / size) * size;
  return {
    number,
    size,
    of: <Item>(items: readonly Item[]): readonly Item[] => {
      const from = repeats ? Math.min(start, lastStart(items)) : start;
      return items.slice(from, from + size);
    },
    /** Number of pages. */
    countOf: (items: readonly unknown[]): number => Math.ceil(items.length / size),
  };
}
