import { isRecord } from '@/lib/read';

// Shortcuts are set up by hand and by several tools: one thing comes under many names, numbers and
// flags come as words, and lists as text. None of these readers fails: what is unusable is missing.

export type Fields = Readonly<Record<string, unknown>>;

export const fieldsOf = (value: unknown): Fields => (isRecord(value) ? value : {});

/** What is there under the first of these names. */
export const firstOf = (fields: Fields, names: readonly string[]): unknown =>
  names.map((name) => fields[name]).find((value) => value !== undefined && value !== null);

/** The sources come before the names: what stands in the first of them wins. */
export const firstIn = (sources: readonly Fields[], names: readonly string[]): unknown =>
  sources.map((fields) => firstOf(fields, names)).find((value) => value !== undefined);

export const textOf = (value: unknown): string =>
  ['string', 'number', 'boolean'].includes(typeof value) ? String(value).trim() : '';

export function integerOf(value: unknown): number | undefined {
  if (typeof value === 'number') return Number.isFinite(value) ? Math.trunc(value) : undefined;
  const text = textOf(value);
  return /^[+-]?\d+$/.test(text) ? Number(text) : undefined;
}

const LISTS = ['list', 'records', 'items', 'data', 'rows'];

export function listOf(value: unknown): readonly unknown[] {
  if (Array.isArray(value)) return value;
  const fields = fieldsOf(value);
  const list = LISTS.map((name) => fields[name]).find(Array.isArray);
  return list ?? [];
}

/** "Two_Rows" and "two rows" are one word. */
export const wordOf = (value: unknown): string =>
  textOf(value)
    .toLowerCase()
    .replace(/[_\s-]/g, '');

const YES = ['1', 'true', 'yes', 'y', 'enabled', 'enable', 'open', 'show', 'visible'];
const NO = ['0', 'false', 'no', 'n', 'disabled', 'disable', 'closed', 'hide', 'hidden'];

export function flagOf(value: unknown, usual: boolean): boolean {
  if (typeof value === 'number') return value !== 0;
  const word = textOf(value).toLowerCase();
  if (YES.includes(word)) return true;
  return NO.includes(word) ? false : usual;
}

/** Of what a user has chosen: it is said in other words than what the exchange has set up. */
export function switchOf(value: unknown, usual: boolean): boolean {
  if (typeof value === 'number') return value !== 0;
  const word = textOf(value).toLowerCase();
  if (['1', 'true', 'yes', 'on'].includes(word)) return true;
  return ['0', 'false', 'no', 'off'].includes(word) ? false : usual;
}

const ID = ['id', 'entryId', 'quickEntryId', 'functionId'];

/** Of an entry, or of what stands for one; -1 for none. */
export const idOf = (value: unknown): number =>
  integerOf(firstOf(fieldsOf(value), ID) ?? value) ?? -1;

/** "3, 5;5|9", a list of numbers or a list of entries. */
export function idsOf(value: unknown): readonly number[] {
  const listed = typeof value === 'string' ? value.split(/[,;|\s]+/) : listOf(value);
  return [...new Set(listed.map(idOf))].filter((id) => id >= 0);
}
