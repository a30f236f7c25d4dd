import { orElse } from './containers';
import { decimalText, integer, textForm } from './scalars';

/** For what a record can do without: missing and unreadable alike are "not known". */
export const decimalOrNull = orElse(decimalText, null);
export const integerOrNull = orElse(integer, null);
export const textOrNull = orElse(textForm, null);
export const textOrEmpty = orElse(textForm, '');
