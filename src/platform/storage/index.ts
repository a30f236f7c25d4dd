export { type KeyValueBackend, KeyValueStore } from './KeyValueStore';
export { isPerUserKey, scopedKeyFor } from './perUserKeys';
export * from './stored';
