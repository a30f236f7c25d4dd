/**
 * Returns the key for a private value in the secure store. The value is deleted together with the
 * account, for example when the user signs out.
 */
export const secureEntryKey = (uid: string, name: string) => `account:${uid}:${name}`;
