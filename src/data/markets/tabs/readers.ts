import { lenientList, orElse, type Reader, textOrEmpty } from '@/lib/read';

// The market's tabs are filled in by hand: numbers come as texts, texts with blanks around them, and
// what is missing is nothing special.

export const plainText = textOrEmpty;

export const code: Reader<string> = (value) => plainText(value).trim().toUpperCase();

export const records = <T>(read: Reader<T>): Reader<readonly T[]> => orElse(lenientList(read), []);
