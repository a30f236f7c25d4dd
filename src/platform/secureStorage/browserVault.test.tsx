import { expect, test, vi } from 'vitest';
import { browserVault } from './browserVault';

const ended = (request: IDBOpenDBRequest) =>
  new Promise((resolve, reject) => {
    request.onsuccess = resolve;
    request.onerror = reject;
  });

test('keeps entries for the next page, even if an earlier page was closed while it created the database', async () => {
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

test("keeps changes that are made while the browser can't open the database", async () => {
  await ended(indexedDB.deleteDatabase('tembix-vault'));
  const before = browserVault();
  await before.write('account', 'old');
  await before.write('papers', 'old');
  await before.write('device', 'same');

  const open = indexedDB.open.bind(indexedDB);
  const shut = vi
    .spyOn(indexedDB, 'open')
    .mockImplementation((name, version) =>
      name === 'tembix-vault' ? ({} as IDBOpenDBRequest) : open(name, version),
    );
  const meanwhile = browserVault();
  expect(await meanwhile.load()).toEqual([]);
  await meanwhile.write('account', 'new');
  await meanwhile.write('papers', null);
  expect(await browserVault().load()).toEqual([['account', 'new']]);

  shut.mockRestore();
  const kept = [
    ['account', 'new'],
    ['device', 'same'],
  ];
  expect(await browserVault().load()).toEqual(kept);
  expect(await browserVault().load()).toEqual(kept);
});
