import { ReadError, type Reader, text } from '@/lib/read';
import { ports } from '../ports';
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

/** "" where there is none. Links bring names, and pages show them in large letters: a sentence is none. */
const shortName: Reader<string> = (value) =>
  typeof value === 'string' && /^[^\s\p{C}]{1,24}$/u.test(value) ? value : '';

/**
 * As the exchange writes it, "stETH" or "$X": two coins may differ in nothing else. Before it has told them, a
 * name in small letters is that of a link, and means the usual capitals.
 */
export const coinName: Reader<string> = (value) => {
  const name = shortName(value);
  const isSmall = name === name.toLowerCase();
  return ports().coinNamed(name) ?? (isSmall ? name.toUpperCase() : name);
};

/** The name of a pair or a contract: BTCUSDT. */
export const symbolName: Reader<string> = (value) => shortName(value).toUpperCase();

/** What a link may look up: "btc" or "BTC/USDT". Anybody makes links; their sentences don't belong on our pages. */
export const searchedName: Reader<string> = (value) =>
  typeof value === 'string' && /^[a-z\d]{1,16}([/-][a-z\d]{1,8})?$/i.test(value) ? value : '';

/** For pages that are about one coin: without it there is nothing to show. */
export const neededCoinName: Reader<string> = (value) => {
  const name = coinName(value);
  if (name === '') throw new ReadError('the name of a coin', value);
  return name;
};
