export type { KeyValueBackend } from './KeyValueStore';
export {
  cachedResponse,
  cacheResponse,
  clearCachedResponses,
  deleteUserResponses,
  loadCachedResponses,
  userResponseKey,
} from './responseCache';
export * from './storedEntries';
export { type StoredSetting, storedSetting, useStoredSetting } from './storedSetting';
