export type { KeyValueBackend } from './KeyValueStore';
export { forgetKeptAnswers, keepAnswer, keptAnswer, openKeptAnswers } from './keptAnswers';
export { scopedKeyFor } from './perUserKeys';
export * from './stored';
export { type StoredChoice, storedChoice, useChoice } from './storedChoice';
