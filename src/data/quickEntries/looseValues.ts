import { isRecord } from '@/lib/read';

// Readers for shortcuts, which are configured by hand and with several tools: the same field has
// different names, numbers and flags may be words, and lists may be text. These functions never
// throw; an unusable value counts as missing.

export type Fields = Readonly<Record<string, unknown>>;

export const fieldsOf = (value: unknown): Fields => (isRecord(value) ? value : {});

/** Returns the value of the first of these fields that is set. */
export const firstSetField = (fields: Fields, names: readonly string[]): unknown =>
  names.map((name) => fields[name]).find((value) => value !== undefined && value !== null);

/**
 * Like `firstSetField`, for several objects. Looks for all names in the first object before it
 * tries the next one.
 */
export const firstSetFieldIn = (sources: readonly Fields[], names: readonly string[]): unknown =>
  sources.map((fields) => firstSetField(fields, names)).find((value) => value !== undefined);

export const textOf = (value: unknown): string =>
  ['string', 'number', 'boolean'].includes(typeof value) ? String(value).trim() : '';

export function integerOf(value: unknown): number | undefined {
  if (typeof value === 'number') return Number.isFinite(value) ? Math.trunc(value) : undefined;
  const text = textOf(value);
  return /^[+-]?\d+$/.test(text) ? Number(text) : undefined;
}

const LIST_KEYS = ['list', 'records', 'items', 'data', 'rows'];

export function listOf(value: unknown): readonly unknown[] {
  if (Array.isArray(value)) return value;
  const fields = fieldsOf(value);
  const list = LIST_KEYS.map((name) => fields[name]).find(Array.isArray);
  return list ?? [];
}

/** Normalises a keyword: "Two_Rows" and "two rows" both become "tworows". */
export const normalizeKeyword = (value: unknown): string =>
  textOf(value)
    .toLowerCase()
    .replace(/[_\s-]/g, '');

const YES = ['1', 'true', 'yes', 'y', 'enabled', 'enable', 'open', 'show', 'visible'];
const NO = ['0', 'false', 'no', 'n', 'disabled', 'disable', 'closed', 'hide', 'hidden'];

export function flagOf(value: unknown, fallback: boolean): boolean {
  if (typeof value === 'number') return value !== 0;
  const word = textOf(value).toLowerCase();
  if (YES.includes(word)) return true;
  return NO.includes(word) ? false : fallback;
}

/**
 * Like `flagOf`, for settings that the user has made. The exchange sends these with other words,
 * such as "on" and "off".
 */
export function switchOf(value: unknown, fallback: boolean): boolean {
  if (typeof value === 'number') return value !== 0;
  const word = textOf(value).toLowerCase();
  if (['1', 'true', 'yes', 'on'].includes(word)) return true;
  return ['0', 'false', 'no', 'off'].includes(word) ? false : fallback;
}

const ID_KEYS = ['id', 'entryId', 'quickEntryId', 'functionId'];

/** Returns the ID of an entry, or -1 if there is none. `value` can also be the ID itself. */
export const idOf = (value: unknown): number =>
  integerOf(firstSetField(fieldsOf(value), ID_KEYS) ?? value) ?? -1;

/**
 * Accepts a text such as "3, 5;5|9", a list of numbers or a list of entries. Returns each ID once.
 */
export function idsOf(value: unknown): readonly number[] {
  const items = typeof value === 'string' ? value.split(/[,;|\s]+/) : listOf(value);
  return [...new Set(items.map(idOf))].filter((id) => id >= 0);
}
