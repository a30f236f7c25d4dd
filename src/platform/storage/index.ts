export { type KeyValueBackend, KeyValueStore } from './KeyValueStore';
export { forgetKeptAnswers, keepAnswer, keptAnswer, openKeptAnswers } from './keptAnswers';
export { isPerUserKey, scopedKeyFor } from './perUserKeys';
export * from './stored';
export { type StoredChoice, storedChoice, useChoice } from './storedChoice';
