import { MINUTE } from '@/lib/dates';

/** Maximum age of data that is displayed again. Users would take older data for current. */
export const MAX_CACHED_AGE_MS = 5 * MINUTE;

/**
 * For private data, and data that payments and orders depend on. It is removed `MAX_CACHED_AGE_MS`
 * after it was last displayed, and users who return have to wait for a new response. All other data
 * stays while its page is open.
 */
export const shortCacheTime = { gcTime: MAX_CACHED_AGE_MS } as const;
