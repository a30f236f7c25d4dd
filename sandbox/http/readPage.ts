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
}

/** The page of a list that a request asks for: `readPage(body).of(records)`. */
export function readPage(fields: Record<string, unknown>, names: PageFields = {}) {
  const { number: numberName = 'page', size: sizeName = 'pageSize', first = 1 } = names;
  const number = integerField(fields, numberName, first);
  const asked = integerField(fields, sizeName, names.usualSize ?? 10);
  if (number < first) throw badParameter(numberName);
  if (asked < 1 || asked > MOST_ENTRIES) throw badParameter(sizeName);
  const size = Math.min(asked, names.mostEntries ?? asked);
  const start = (number - first) * size;
  return {
    number,
    size,
    of: <Item>(items: readonly Item[]): readonly Item[] => items.slice(start, start + size),
    /** How many pages there are. */
    countOf: (items: readonly unknown[]): number => Math.ceil(items.length / size),
  };
}
