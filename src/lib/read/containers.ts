import { isRecord } from './isRecord';
import { ReadError, type Reader } from './Reader';

/** Says where in a container the reading failed. */
const within = (step: string | number, error: unknown) =>
  error instanceof ReadError ? error.within(step) : error;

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
    const result: T[] = [];
    try {
      for (const item of value) result.push(read(item));
    } catch (error) {
      throw within(result.length, error);
    }
    return result;
  };

/** One reader for each member; members without a reader are left out. */
export function record<T extends object>(members: { [K in keyof T]-?: Reader<T[K]> }): Reader<T> {
  const names = Object.keys(members);
  const readers = Object.values(members) as Reader<unknown>[];
  return (value) => {
    if (!isRecord(value)) throw new ReadError('a record', value);
    const result: Record<string, unknown> = {};
    let index = 0;
    // One attempt for all members: long lists of records are read while a screen waits.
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

/** For a record that has nothing to say, and then may not come at all: its members say what that means. */
export const optionalRecord = <T extends object>(
  members: {
    [K in keyof T]-?: Reader<T[K]>;
  },
): Reader<T> => {
  const read = record<T>(members);
  return (value) => read(value ?? {});
};

/** Members of one kind under names that the exchange chooses, such as coins. */
export const dictionary =
  <T>(read: Reader<T>): Reader<Record<string, T>> =>
  (value) => {
    if (!isRecord(value)) throw new ReadError('a record', value);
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

type Report = (leftOut: string) => void;
let report: Report = () => {};

/** Where to tell what a lenient list has left out: no log reaches down to here. */
export function onLeftOut(listener: Report) {
  report = listener;
}

/**
 * One broken entry hides itself, not the others. Where none at all can be read, something else is
 * wrong: that fails as a whole, so that nobody takes it for "there are none".
 */
function readEach<T>(
  entries: Iterable<readonly [step: string | number, value: unknown]>,
  read: Reader<T>,
  onCount?: (leftOut: number) => void,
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
  onCount?.(errors.length);
  if (errors.length === 0) return readable;
  if (readable.length === 0) throw errors[0];
  report(`${errors.length} of ${errors.length + readable.length} left out, ${errors[0]}`);
  return readable;
}

/**
 * For whatever the exchange lists: leaves out, and logs, what can't be read. Where there is nothing it may
 * send no list at all. Who speaks of all that there is hears with each list how many were left out.
 */
export const lenientList =
  <T>(read: Reader<T>, onCount?: (leftOut: number) => void): Reader<T[]> =>
  (value) =>
    readEach(Array.isArray(value) ? value.entries() : [], read, onCount).map(([, item]) => item);

/** The same where no list can't stand for "none", since without one everything would be closed. */
export const sentList =
  <T>(read: Reader<T>): Reader<T[]> =>
  (value) => {
    if (!Array.isArray(value)) throw new ReadError('a list', value);
    return lenientList(read)(value);
  };

/** The same for members under names that the exchange chooses. */
export const lenientDictionary =
  <T>(read: Reader<T>): Reader<Record<string, T>> =>
  (value) =>
    Object.fromEntries(readEach(isRecord(value) ? Object.entries(value) : [], read));
