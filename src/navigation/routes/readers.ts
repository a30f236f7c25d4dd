import { ReadError, type Reader, text } from '@/lib/read';
import type { PageRecord } from './PageRecords';

export const oneOf =
  <const T extends string>(...choices: readonly T[]): Reader<T> =>
  (value) => {
    const choice = choices.find((known) => known === value);
    if (choice === undefined) throw new ReadError(choices.join(' or '), value);
    return choice;
  };

/** A record or function of a feature. It only ever comes from another page, whose types are checked. */
export const handed =
  <Name extends string>(_name: Name): Reader<PageRecord<Name>> =>
  (value) => {
    if ((typeof value === 'object' && value !== null) || typeof value === 'function') {
      return value as PageRecord<Name>;
    }
    throw new ReadError('a record or a function', value);
  };

export const upperCaseText: Reader<string> = (value) => text(value).toUpperCase();
