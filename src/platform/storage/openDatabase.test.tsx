/*
 * Checks that `lazyDatabase` adds stores to a database that has none, and opens it again after a
 * version change has closed it.
 */
import { expect, test } from 'vitest';
import { lazyDatabase, requestResult } from './openDatabase';

const NAME = 'test';

test('adds missing stores to an empty database, and reopens a closed one', async () => {
  await requestResult(indexedDB.deleteDatabase(NAME));
  // Leaves version 1 without stores, so the first `open()` has to upgrade to version 2.
  const empty = await requestResult(indexedDB.open(NAME, 1));
  empty.close();

  const open = lazyDatabase(NAME, ['responses']);
  const write = async (key: string) =>
    requestResult(
      (await open()).transaction('responses', 'readwrite').objectStore('responses').put(1, key),
    );
  // Both calls share one opening promise, so the upgrade runs once.
  await Promise.all([write('a'), write('b')]);
  // Another tab requests a newer version.
  const newer = await requestResult(indexedDB.open(NAME, 9));
  await write('c');
  expect(
    await requestResult(newer.transaction('responses').objectStore('responses').getAllKeys()),
  ).toEqual(['a', 'b', 'c']);
  newer.close();
});
