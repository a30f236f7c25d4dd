export { type KeyValueBackend, KeyValueStore } from './KeyValueStore';
export { readLargeCopy, writeLargeCopy } from './largeCopies';
export { isPerUserKey, scopedKeyFor } from './perUserKeys';
export * from './stored';
export { type StoredChoice, storedChoice, useChoice } from './storedChoice';
