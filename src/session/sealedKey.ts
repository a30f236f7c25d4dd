/** Where the phone keeps, sealed, what nobody may find once the user has signed out. */
export const sealedKey = (uid: string, name: string) => `account:${uid}:${name}`;
