import { formatDate } from '@/lib/dates';
import { integer, lenientList, optional, ReadError, type Reader, record, text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';
import type { MarketType } from './MarketType';

const MAX_RECORDS = 10;
/** Largest timestamp that a `Date` can hold. */
const MAX_TIMESTAMP = 8.64e15;

const nonEmptyText: Reader<string> = (value) => {
  if (value === '') throw new ReadError('a symbol', value);
  return text(value);
};

const time: Reader<number> = (value) => {
  const milliseconds = integer(value);
  if (Math.abs(milliseconds) > MAX_TIMESTAMP) throw new ReadError('a time', value);
  return milliseconds;
};

/** Contracts can also be stored as 1. */
const market: Reader<MarketType> = (value) =>
  value === 'future' || value === 1 ? 'future' : 'spot';

const readRecord = record({
  symbol: nonEmptyText,
  symbolType: market,
  quote: optional(text, ''),
  tag: optional(text, ''),
  /** In milliseconds. */
  time,
});

/**
 * Symbol that the user opened. `quote` and `tag` identify the list in which they found it, and are
 * empty if they found it elsewhere.
 */
export type BrowseRecord = ReturnType<typeof readRecord>;

const stored = storedSetting<readonly BrowseRecord[]>(
  'market_browse_history_key',
  lenientList(readRecord),
  [],
  { of: 'user' },
);

const isSameVisit = (one: BrowseRecord, other: BrowseRecord) =>
  one.symbol === other.symbol &&
  one.symbolType === other.symbolType &&
  one.quote === other.quote &&
  one.tag === other.tag;

/**
 * Returns the last ten symbols that this user opened, newest first. Invalid entries are skipped.
 */
export const browseHistory = (): BrowseRecord[] =>
  stored
    .get()
    .toSorted((one, other) => other.time - one.time)
    .slice(0, MAX_RECORDS);

export function recordBrowse(visit: Omit<BrowseRecord, 'time'>) {
  const newest = { ...visit, time: Date.now() };
  const others = browseHistory().filter((record) => !isSameVisit(record, newest));
  stored.set([newest, ...others].slice(0, MAX_RECORDS));
}

export interface BrowseDay {
  /** "today", "yesterday", or a date such as "2025-03-07". */
  readonly day: string;
  readonly records: readonly BrowseRecord[];
}

const dateOf = (time: number | Date) => formatDate(time, 'yyyy-MM-dd');

/** Groups records by local calendar day. They must already be sorted by time. */
export function groupByDay(records: readonly BrowseRecord[], now = new Date()): BrowseDay[] {
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1);
  const names = new Map([
    [dateOf(now), 'today'],
    [dateOf(yesterday), 'yesterday'],
  ]);
  const days = new Map<string, BrowseRecord[]>();
  for (const record of records) {
    const date = dateOf(record.time);
    days.set(date, [...(days.get(date) ?? []), record]);
  }
  return [...days].map(([date, recordsOfDay]) => ({
    day: names.get(date) ?? date,
    records: recordsOfDay,
  }));
}
