/*
 * Checks that a deletion wins over a write that is still waiting for idle time, and that blocked
 * storage doesn't stop a sign-out.
 */
import { get } from 'idb-keyval';
import { expect, test, vi } from 'vitest';
import { cacheResponse, deleteUserResponses, userResponseKey } from '.';

test('does not store a response after the account it belongs to was removed', async () => {
  const key = userResponseKey('home_quick_entries', '10000001');
  const isWritten = cacheResponse(key, ['Futures']);
  // Runs before the idle callback, so `cacheResponse` no longer finds its key in memory and skips
  // the write.
  deleteUserResponses('10000001');
  await isWritten;
  expect(await get(key)).toBeUndefined();
});

test('lets users sign out in a browser that blocks all storage', async () => {
  // Even `typeof indexedDB` runs this getter and throws, which `hasDatabase` has to catch.
  vi.spyOn(window, 'indexedDB', 'get').mockImplementation(() => {
    throw new DOMException('', 'SecurityError');
  });
  await cacheResponse(userResponseKey('home_quick_entries', '10000001'), ['Futures']);
  expect(() => deleteUserResponses('10000001')).not.toThrow();
});
