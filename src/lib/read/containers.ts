import { ReadError, type Reader } from './Reader';

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function inside<T>(step: string | number, read: Reader<T>, value: unknown): T {
  try {
    return read(value);
  } catch (error) {
    throw error instanceof ReadError ? error.within(step) : error;
  }
}

/** Missing and null give null, or the fallback. What is there must still be readable. */
export function optional<T>(read: Reader<T>): Reader<T | null>;
export function optional<T>(read: Reader<T>, fallback: T): Reader<T>;
export function optional<T>(read: Reader<T>, fallback: T | null = null): Reader<T | null> {
  return (value) => (value === undefined || value === null ? fallback : read(value));
}

/** Missing and unreadable alike give the fallback. */
export const orElse =
  <T>(read: Reader<T>, fallback: T): Reader<T> =>
  (value) => {
    try {
      return read(value);
    } catch {
      return fallback;
    }
  };

export const list =
  <T>(read: Reader<T>): Reader<T[]> =>
  (value) => {
    if (!Array.isArray(value)) throw new ReadError('a list', value);
    return value.map((item, index) => inside(index, read, item));
  };

/** One reader for each member; members without a reader are left out. */
export function record<T extends object>(members: { [K in keyof T]-?: Reader<T[K]> }): Reader<T> {
  const readers = Object.entries(members) as [string, Reader<unknown>][];
  return (value) => {
    if (!isObject(value)) throw new ReadError('a record', value);
    const result: Record<string, unknown> = {};
    for (const [name, read] of readers) result[name] = inside(name, read, value[name]);
    return result as T;
  };
}

/** Members of one kind under names that the exchange chooses, such as coins. */
export const dictionary =
  <T>(read: Reader<T>): Reader<Record<string, T>> =>
  (value) => {
    if (!isObject(value)) throw new ReadError('a record', value);
    return Object.fromEntries(
      Object.entries(value).map(([name, item]) => [name, inside(name, read, item)]),
    );
  };
