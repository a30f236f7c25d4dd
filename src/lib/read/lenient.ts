import { optional, orElse } from './containers';
import type { Reader } from './Reader';
import { decimalText, flag, integer, textForm } from './scalars';

/** For what a record can do without: missing and unreadable alike are "not known". */
export const decimalOrNull = orElse(decimalText, null);
/** For amounts that are left out when they are 0: only what can't be read is "not known". */
export const decimalOrZero = orElse(optional(decimalText, '0'), null);
export const integerOrNull = orElse(integer, null);
/** The same for numbers of days, trades and the like. */
export const integerOrZero = orElse(optional(integer, 0), null);
export const textOrNull = orElse(textForm, null);
export const textOrEmpty = orElse(textForm, '');
export const flagOrFalse = orElse(flag, false);

/** For numbers that may come as texts, and are left out when they are 0. */
export const wholeNumber: Reader<number> = (value) => Math.trunc(Number(value)) || 0;
