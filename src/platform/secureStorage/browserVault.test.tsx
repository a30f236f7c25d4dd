import { expect, test, vi } from 'vitest';
import { browserVault } from './browserVault';

const requestSettled = (request: IDBOpenDBRequest) =>
  new Promise((resolve, reject) => {
    request.onsuccess = resolve;
    request.onerror = reject;
  });

test('keeps entries for the next page, even if an earlier page was closed while it created the database', async () => {
  await requestSettled(indexedDB.deleteDatabase('tembix-vault'));
  const empty = indexedDB.open('tembix-vault', 1);
  await requestSettled(empty);
  empty.result.close();

  await Promise.all(
    [browserVault(), browserVault()].map((vault, tab) => vault.write(`token ${tab}`, 'secret')),
  );
  const entries = [...(await browserVault().load())].sort();
  expect(entries).toEqual([
    ['token 0', 'secret'],
    ['token 1', 'secret'],
  ]);
});

test("keeps changes that are made while the browser can't open the database", async () => {
  await requestSettled(indexedDB.deleteDatabase('tembix-vault'));
  const vault = browserVault();
  await vault.write('account', 'old');
  await vault.write('draft', 'old');
  await vault.write('device', 'same');

  const open = indexedDB.open.bind(indexedDB);
  const openSpy = vi
    .spyOn(indexedDB, 'open')
    .mockImplementation((name, version) =>
      name === 'tembix-vault' ? ({} as IDBOpenDBRequest) : open(name, version),
    );
  const spareVault = browserVault();
  expect(await spareVault.load()).toEqual([]);
  await spareVault.write('account', 'new');
  await spareVault.write('draft', null);
  expect(await browserVault().load()).toEqual([['account', 'new']]);

  openSpy.mockRestore();
  const entries = [
    ['account', 'new'],
    ['device', 'same'],
  ];
  expect(await browserVault().load()).toEqual(entries);
  expect(await browserVault().load()).toEqual(entries);
});
