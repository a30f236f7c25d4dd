import { isRecord } from './isRecord';
import { ReadError, type Reader } from './Reader';

/** Adds the position in the container to the error's path. */
const within = (step: string | number, error: unknown) =>
  error instanceof ReadError ? error.within(step) : error;

/**
 * Returns the fallback, or null, if the value is missing or null. Throws if it was sent but is
 * invalid.
 */
export function optional<T>(read: Reader<T>): Reader<T | null>;
export function optional<T>(read: Reader<T>, fallback: T): Reader<T>;
export function optional<T>(read: Reader<T>, fallback: T | null = null): Reader<T | null> {
  return (value) => (value === undefined || value === null ? fallback : read(value));
}

/** Returns the fallback if the value is missing or invalid. */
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
    if (!Array.isArray(value)) throw new ReadError('an array', value);
    const result: T[] = [];
    try {
      for (const item of value) result.push(read(item));
    } catch (error) {
      throw within(result.length, error);
    }
    return result;
  };

/** Reads an object with one reader for each member. Drops members without a reader. */
export function record<T extends object>(members: { [K in keyof T]-?: Reader<T[K]> }): Reader<T> {
  const names = Object.keys(members);
  const readers = Object.values(members) as Reader<unknown>[];
  return (value) => {
    if (!isRecord(value)) throw new ReadError('an object', value);
    const result: Record<string, unknown> = {};
    let index = 0;
    // A single `try` for all members is faster. Screens wait while long lists of records are read.
    try {
      for (; index < names.length; index++) {
        const name = names[index] as string;
        result[name] = readers[index]?.(value[name]);
      }
    } catch (error) {
      throw within(names[index] ?? '', error);
    }
    return result as T;
  };
}

/**
 * Like `record`, for objects that the exchange leaves out if they are empty. The readers of the
 * members then decide what is returned.
 */
export const optionalRecord = <T extends object>(
  members: {
    [K in keyof T]-?: Reader<T[K]>;
  },
): Reader<T> => {
  const read = record<T>(members);
  return (value) => read(value ?? {});
};

/**
 * Reads an object whose keys are chosen by the exchange, such as names of coins. All values have
 * the same reader.
 */
export const dictionary =
  <T>(read: Reader<T>): Reader<Record<string, T>> =>
  (value) => {
    if (!isRecord(value)) throw new ReadError('an object', value);
    const entries: [string, T][] = [];
    for (const name of Object.keys(value)) {
      try {
        entries.push([name, read(value[name])]);
      } catch (error) {
        throw within(name, error);
      }
    }
    return Object.fromEntries(entries);
  };

type Report = (summary: string) => void;
let report: Report = () => {};

/**
 * Sets the listener for entries that lenient lists have skipped. This folder can't use the log
 * directly.
 */
export function onEntriesSkipped(listener: Report) {
  report = listener;
}

/**
 * Skips invalid entries. Throws if all entries are invalid, as an empty result would mean that
 * there are none.
 */
function readEach<T>(
  entries: Iterable<readonly [step: string | number, value: unknown]>,
  read: Reader<T>,
  onSkippedCount?: (skipped: number) => void,
) {
  const readable: [string | number, T][] = [];
  const errors: unknown[] = [];
  for (const [step, value] of entries) {
    try {
      readable.push([step, read(value)]);
    } catch (error) {
      errors.push(within(step, error));
    }
  }
  onSkippedCount?.(errors.length);
  if (errors.length === 0) return readable;
  if (readable.length === 0) throw errors[0];
  report(`${errors.length} of ${errors.length + readable.length}, ${errors[0]}`);
  return readable;
}

/**
 * Reads a list from the exchange. Skips and logs invalid entries. If the exchange sends no list,
 * returns an empty one. `onSkippedCount` receives the number of skipped entries, for callers that
 * need to know whether the list is complete.
 */
export const lenientList =
  <T>(read: Reader<T>, onSkippedCount?: (skipped: number) => void): Reader<T[]> =>
  (value) =>
    readEach(Array.isArray(value) ? value.entries() : [], read, onSkippedCount).map(
      ([, item]) => item,
    );

/**
 * Like `lenientList`, but throws if the exchange sends no list. For lists where an empty result
 * would mean that everything is closed, such as the networks of a coin.
 */
export const requiredList =
  <T>(read: Reader<T>): Reader<T[]> =>
  (value) => {
    if (!Array.isArray(value)) throw new ReadError('an array', value);
    return lenientList(read)(value);
  };

/** Like `lenientList`, for an object whose keys are chosen by the exchange. */
export const lenientDictionary =
  <T>(read: Reader<T>): Reader<Record<string, T>> =>
  (value) =>
    Object.fromEntries(readEach(isRecord(value) ? Object.entries(value) : [], read));
