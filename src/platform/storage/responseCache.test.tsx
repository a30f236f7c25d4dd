import { get } from 'idb-keyval';
import { expect, test } from 'vitest';
import { cacheResponse, deleteUserResponses, userResponseKey } from '.';

test('does not store a response after the account it belongs to was removed', async () => {
  const key = userResponseKey('home_quick_entries', '10000001');
  const isWritten = cacheResponse(key, ['Futures']);
  deleteUserResponses('10000001');
  await isWritten;
  expect(await get(key)).toBeUndefined();
});
