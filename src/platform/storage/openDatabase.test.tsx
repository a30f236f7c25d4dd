import { expect, test } from 'vitest';
import { done, lazyDatabase } from './openDatabase';

const NAME = 'left-too-soon';

test('adds missing stores to an empty database, and reopens a closed one', async () => {
  await done(indexedDB.deleteDatabase(NAME));
  const empty = await done(indexedDB.open(NAME, 1));
  empty.close();

  const open = lazyDatabase(NAME, ['answers']);
  const write = async (key: string) =>
    done((await open()).transaction('answers', 'readwrite').objectStore('answers').put(1, key));
  await Promise.all([write('a'), write('b')]);
  // Another tab requests a newer version.
  const newer = await done(indexedDB.open(NAME, 9));
  await write('c');
  expect(await done(newer.transaction('answers').objectStore('answers').getAllKeys())).toEqual([
    'a',
    'b',
    'c',
  ]);
  newer.close();
});
