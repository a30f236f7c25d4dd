/**
 * Chats and pages put signs around what is copied that nobody sees. Only for addresses and numbers:
 * Persian words and emoji are joined by such signs.
 */
export const withoutUnseen = (text: string): string => text.replace(/\p{Cf}/gu, '');
