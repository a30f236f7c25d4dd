import { orElse } from './containers';
import type { Reader } from './Reader';
import { decimalText, flag, integer, textForm } from './scalars';

/** For what a record can do without: missing and unreadable alike are "not known". */
export const decimalOrNull = orElse(decimalText, null);

/** Like `optional`, for what is also left out by sending an empty text. */
export const unlessEmpty =
  <T, Fallback>(read: Reader<T>, fallback: Fallback): Reader<T | Fallback> =>
  (value) =>
    value === '' || value === undefined || value === null ? fallback : read(value);

/** An amount without which its record is worth nothing: what can't be read is refused. */
export const amountText = unlessEmpty(decimalText, '0');
/** For other amounts: only what can't be read is "not known". */
export const decimalOrZero = orElse(amountText, null);
/**
 * For rates and shares: those of an account that began with nothing are a division by 0, "NaN", and shown as 0. Nobody
 * counts on them as on an amount.
 */
export const rateOrZero: Reader<string> = orElse(amountText, '0');
export const integerOrNull = orElse(integer, null);
/** The same for numbers of days, trades and the like. */
export const integerOrZero = orElse(unlessEmpty(integer, 0), null);
/** For sums of which also what is no number is kept as it came. */
export const sumText: Reader<string> = (value) => orElse(decimalText, textForm(value))(value);
export const sumOrNull = orElse(sumText, null);
export const textOrNull = orElse(textForm, null);
export const textOrEmpty = orElse(textForm, '');
/** 0 names nothing, as little as no id does. */
export const idOrEmpty: Reader<string> = (value) => textOrEmpty(value).replace(/^0$/, '');
export const flagOrFalse = orElse(flag, false);

/** For numbers that may come as texts, and are left out when they are 0. */
export const wholeNumber: Reader<number> = (value) => Math.trunc(Number(value)) || 0;

/** Milliseconds are above this ever since 1973, and seconds won't be for three thousand years. */
const MOST_SECONDS = 1e11;

/** In milliseconds; 0 where there is none. Only for the few times that may come in seconds as well. */
export const timeOrZero: Reader<number> = (value) => {
  const time = wholeNumber(value);
  return time < MOST_SECONDS ? time * 1000 : time;
};
