/**
 * Removes the invisible characters that chat apps and web pages put around copied text. Only for
 * addresses and numbers: Persian words and emoji need such characters.
 */
export const removeInvisible = (text: string): string => text.replace(/\p{Cf}/gu, '');

/**
 * Removes invisible characters from a memo, which can contain words. They are never needed at its
 * ends, nor between plain letters and digits.
 */
export const cleanMemo = (text: string): string =>
  text.replace(/^[\s\p{Cf}]+|[\s\p{Cf}]+$|(?<=[ -~])\p{Cf}+(?=[ -~])/gu, '');
