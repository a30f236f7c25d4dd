import { ReadError, type Reader, text } from '@/lib/read';
import type { PageRecord } from './PageRecords';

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

/**
 * The name of a coin or of a symbol, "" where there is none. Links bring them, and pages show them
 * in large letters: a sentence is no name.
 */
export const codeName: Reader<string> = (value) => {
  const name = typeof value === 'string' ? value.toUpperCase() : '';
  return /^[\p{L}\p{N}._-]{1,24}$/u.test(name) ? name : '';
};

/** What a link may look up: "btc" or "BTC/USDT". Anybody makes links; their sentences don't belong on our pages. */
export const searchedName: Reader<string> = (value) =>
  typeof value === 'string' && /^[a-z\d]{1,16}([/-][a-z\d]{1,8})?$/i.test(value) ? value : '';

/** For pages that are about one coin: without it there is nothing to show. */
export const neededCodeName: Reader<string> = (value) => {
  const name = codeName(value);
  if (name === '') throw new ReadError('the name of a coin', value);
  return name;
};
