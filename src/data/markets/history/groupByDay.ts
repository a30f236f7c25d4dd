import { formatDate } from '@/lib/dates';
import type { BrowseRecord } from './browseHistory';

export interface BrowseDay {
  /** "today", "yesterday", or a date such as "2025-03-07". */
  readonly day: string;
  readonly records: readonly BrowseRecord[];
}

const dateOf = (time: number | Date) => formatDate(time, 'yyyy-MM-dd');

/** Records that are sorted by time, by their local calendar day. */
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
  return [...days].map(([date, ofDay]) => ({ day: names.get(date) ?? date, records: ofDay }));
}
