import { badParameter, integerField } from './readBody';

const MOST_ENTRIES = 1000;

/** What requests call the page and its size, and what counts when they don't say. */
interface PageFields {
  readonly number?: string;
  readonly size?: string;
  readonly usualSize?: number;
  /** No page has more, whatever is asked for. */
  readonly mostEntries?: number;
  /** The number of the first page. */
  readonly first?: 0 | 1;
  /** The answer tells how many a page holds, or how many pages there are: then it may be fewer than were asked for. */
  readonly isTold?: boolean;
}

const FEWER = 7;
const ofFewer = new WeakSet<object>();

/**
 * Requests with these fields get short pages where the answer tells their size, and past the end the last page once
 * more: as from an exchange of the scenario "sparse answers".
 */
export function giveFewer(...requests: readonly object[]) {
  for (const fields of requests) ofFewer.add(fields);
}

/** The page of a list that a request asks for: `readPage(body).of(records)`. */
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
    /** How many pages there are. */
    countOf: (items: readonly unknown[]): number => Math.ceil(items.length / size),
  };
}
