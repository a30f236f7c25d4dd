import { idOrEmpty } from './lenient';
import { ReadError, type Reader } from './Reader';

/**
 * Reads the ID of a record that can be identified and changed only by its ID. Throws if there is
 * none.
 */
export const requiredId: Reader<string> = (value) => {
  const id = idOrEmpty(value);
  if (id === '') throw new ReadError('an ID', value);
  return id;
};

/**
 * Converts an ID for requests in which the exchange expects a number. IDs that are too long for an
 * exact number stay text.
 */
export const toNumericId = (id: string): number | string =>
  String(Number(id)) === id ? Number(id) : id;

/**
 * Returns a unique key for a record in a list: its ID, or its position if the exchange sends no ID.
 * Never send this key; actions that need the ID are disabled for such records.
 */
export const keyInList = (id: string | number | null, index: number): string =>
  idOrEmpty(id) || `place ${index}`;

const numberOf = (id: string) => (/^\d+$/.test(id) ? BigInt(id) : -1n);

/** Compares numeric IDs for sorting, lowest first, whatever their length. */
export function compareIds(one: string, other: string): number {
  const [first, second] = [numberOf(one), numberOf(other)];
  if (first === second) return 0;
  return first < second ? -1 : 1;
}
