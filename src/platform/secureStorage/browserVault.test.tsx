import { expect, test } from 'vitest';
import { browserVault } from './browserVault';

const ended = (request: IDBOpenDBRequest) =>
  new Promise((resolve, reject) => {
    request.onsuccess = resolve;
    request.onerror = reject;
  });

test('what is kept is there for the next page, also where an earlier one was left too soon', async () => {
  await ended(indexedDB.deleteDatabase('tembix-vault'));
  const empty = indexedDB.open('tembix-vault', 1);
  await ended(empty);
  empty.result.close();

  await Promise.all(
    [browserVault(), browserVault()].map((vault, tab) => vault.write(`token ${tab}`, 'secret')),
  );
  const kept = [...(await browserVault().load())].sort();
  expect(kept).toEqual([
    ['token 0', 'secret'],
    ['token 1', 'secret'],
  ]);
});
