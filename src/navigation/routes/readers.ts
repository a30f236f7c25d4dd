import { ReadError, type Reader, text } from '@/lib/read';
import { ports } from '../ports';
import type { PassedObject } from './PassedObjects';

/**
 * For a record or function that another page passes. TypeScript has already checked its type there,
 * and a URL can't contain it, so the content isn't checked again.
 */
export const passedObject =
  <Name extends string>(_name: Name): Reader<PassedObject<Name>> =>
  (value) => {
    if ((typeof value === 'object' && value !== null) || typeof value === 'function') {
      return value as PassedObject<Name>;
    }
    throw new ReadError('an object or a function', value);
  };

export const upperCaseText: Reader<string> = (value) => text(value).toUpperCase();

/**
 * Returns "" for anything but a short word. Pages display these names in large letters, and anyone
 * could create a link that contains a sentence.
 */
const shortName: Reader<string> = (value) =>
  typeof value === 'string' && /^[^\s\p{C}]{1,24}$/u.test(value) ? value : '';

/**
 * Returns the coin's name in the exchange's spelling, such as "stETH", as two coins may differ only
 * in their capitals. While the coins aren't loaded, names in lower case are converted to capitals,
 * because they come from links.
 */
export const coinName: Reader<string> = (value) => {
  const name = shortName(value);
  const isLowerCase = name === name.toLowerCase();
  return ports().canonicalCoinName(name) ?? (isLowerCase ? name.toUpperCase() : name);
};

/** Name of a pair or a contract, such as BTCUSDT. */
export const symbolName: Reader<string> = (value) => shortName(value).toUpperCase();

/**
 * Search text from a link, such as "btc" or "BTC/USDT". Rejects sentences, as anyone can create a
 * link, and the page would display them.
 */
export const searchText: Reader<string> = (value) =>
  typeof value === 'string' && /^[a-z\d]{1,16}([/-][a-z\d]{1,8})?$/i.test(value) ? value : '';

/** For pages about a single coin, which have nothing to display without it. */
export const requiredCoinName: Reader<string> = (value) => {
  const name = coinName(value);
  if (name === '') throw new ReadError('the name of a coin', value);
  return name;
};
