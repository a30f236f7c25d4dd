import type { Reader } from '@/lib/read';

/** The market's tabs are filled in by hand: numbers come as texts, and what is missing is nothing special. */
export const wholeNumber: Reader<number> = (value) => Math.trunc(Number(value)) || 0;

export const plainText: Reader<string> = (value) => String(value ?? '');

export const code: Reader<string> = (value) => plainText(value).toUpperCase();

/** Entries that aren't records are left out. */
export const records =
  <T>(read: Reader<T>): Reader<readonly T[]> =>
  (value) =>
    Array.isArray(value)
      ? value.filter((one) => typeof one === 'object' && one !== null).map(read)
      : [];
