import { integer, list, optional, orElse, ReadError, type Reader, record, text } from '@/lib/read';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import type { MarketType } from '../MarketType';

const STORED = 'market_browse_history_key';
const MOST_RECORDS = 10;
/** The last moment that a date can hold. */
const LAST_TIME = 8.64e15;

/** A symbol that the user went to, and the list it was found in. */
export interface BrowseRecord {
  readonly symbol: string;
  readonly symbolType: MarketType;
  readonly quote: string;
  readonly tag: string;
  /** In milliseconds. */
  readonly time: number;
}

const someText: Reader<string> = (value) => {
  if (value === '') throw new ReadError('a symbol', value);
  return text(value);
};

const time: Reader<number> = (value) => {
  const milliseconds = integer(value);
  if (Math.abs(milliseconds) > LAST_TIME) throw new ReadError('a time', value);
  return milliseconds;
};

const readRecord = record<BrowseRecord>({
  symbol: someText,
  symbolType: (value) => (value === 'future' || value === 1 ? 'future' : 'spot'),
  quote: optional(text, ''),
  tag: optional(text, ''),
  time,
});

const isSamePlace = (one: BrowseRecord, other: BrowseRecord) =>
  one.symbol === other.symbol &&
  one.symbolType === other.symbolType &&
  one.quote === other.quote &&
  one.tag === other.tag;

/** The last ten symbols of this account, the newest first; broken entries are left out. */
export function browseHistory(): BrowseRecord[] {
  return readStoredJson(STORED, list(orElse(readRecord, null)), [])
    .filter((one) => one !== null)
    .sort((one, other) => other.time - one.time)
    .slice(0, MOST_RECORDS);
}

export function recordBrowse(place: Omit<BrowseRecord, 'time'>) {
  const newest = { ...place, time: Date.now() };
  const others = browseHistory().filter((one) => !isSamePlace(one, newest));
  writeStoredJson(STORED, [newest, ...others].slice(0, MOST_RECORDS));
}
