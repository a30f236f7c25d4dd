/**
 * Chats and pages put signs around what is copied that nobody sees. Only for addresses and numbers:
 * Persian words and emoji are joined by such signs.
 */
export const withoutUnseen = (text: string): string => text.replace(/\p{Cf}/gu, '');

/** For a memo, which may be words: nothing is joined at its ends, nor between plain letters and digits. */
export const trimUnseen = (text: string): string =>
  text.replace(/^[\s\p{Cf}]+|[\s\p{Cf}]+$|(?<=[ -~])\p{Cf}+(?=[ -~])/gu, '');
