/** Addresses and users alike, one at a time: each change alters what the next one would find. */
export const ADDRESS_BOOK = 'addressBook';
