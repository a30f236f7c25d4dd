import { ReadError, type Reader, flag as readFlag, record as readRecord, text } from '@/lib/read';

/** Reads a value from its stored JSON, and writes it back. */
export interface Codec<T> {
  read(json: unknown): T;
  /** Returns undefined if the value is to be left out of the surrounding object. */
  write(value: T): unknown;
}

export type ValueOf<C> = C extends Codec<infer T> ? T : never;

const unchanged = <T>(read: Reader<T>): Codec<T> => ({ read, write: (value) => value });

const readNumber: Reader<number> = (value) => {
  if (typeof value === 'number') return value;
  throw new ReadError('a number', value);
};

export const number = unchanged(readNumber);
export const integer = unchanged((value) => Math.trunc(readNumber(value)));
export const flag = unchanged(readFlag);
export const string = unchanged(text);

/** Reads one of the given names. Any other name is read as the fallback. */
export function oneOf<const T extends string>(names: readonly T[], fallback: T): Codec<T> {
  return unchanged((value) => names.find((name) => name === text(value)) ?? fallback);
}

export const listOf = <T>({ read, write }: Codec<T>): Codec<readonly T[]> => ({
  read: (value) => {
    if (!Array.isArray(value)) throw new ReadError('an array', value);
    return value.map(read);
  },
  write: (values) => values.map(write),
});

/** Reads undefined and null as the fallback. */
export const orDefault = <T>(fallback: NoInfer<T>, { read, write }: Codec<T>): Codec<T> => ({
  read: (value) => (value === undefined || value === null ? fallback : read(value)),
  write,
});

/** Reads undefined and null as null, and leaves null out when writing. */
export const optional = <T>({ read, write }: Codec<T>): Codec<T | null> => ({
  read: (value) => (value === undefined || value === null ? null : read(value)),
  write: (value) => (value === null ? undefined : write(value)),
});

type Members = Readonly<Record<string, Codec<unknown>>>;
type RecordOf<M extends Members> = { readonly [K in keyof M]: ValueOf<M[K]> };

/** Reads and writes an object. The members are written in the given order. */
export function record<M extends Members>(members: M): Codec<RecordOf<M>> {
  const entries = Object.entries(members);
  const readers = Object.fromEntries(entries.map(([key, { read }]) => [key, read]));
  return {
    read: readRecord(readers) as Reader<RecordOf<M>>,
    write: (value) =>
      Object.fromEntries(
        entries
          .map(([key, { write }]) => [key, write(value[key])] as const)
          .filter(([, json]) => json !== undefined),
      ),
  };
}
