import { lenientList, orElse, type Reader, textOrEmpty } from '@/lib/read';

// The market tabs are configured by hand: numbers can arrive as text, text can have spaces around
// it, and fields can be missing.

export const plainText = textOrEmpty;

export const upperCaseCode: Reader<string> = (value) => plainText(value).trim().toUpperCase();

export const lenientListOrEmpty = <T>(read: Reader<T>): Reader<readonly T[]> =>
  orElse(lenientList(read), []);
