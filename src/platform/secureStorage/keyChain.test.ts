import { Capacitor } from '@capacitor/core';
import { beforeAll, expect, it, vi } from 'vitest';
import { installFakeShell } from '../testing/fakeShell';
import { initSecureStore, secureStore } from '.';

interface Item {
  readonly prefixedKey: string;
  readonly data: string;
}

const items = new Map<string, string>();
const unreadable = new Set<string>();

beforeAll(() => {
  installFakeShell({
    SecureStorage: {
      setSynchronizeKeychain: () => undefined,
      internalGetPrefixedKeys: ({ prefix }: { prefix: string }) => ({
        keys: [...items.keys()].filter((key) => key.startsWith(prefix)),
      }),
      internalGetItem({ prefixedKey }: Item) {
        if (unreadable.has(prefixedKey)) throw new Error('An OS error occurred');
        return { data: items.get(prefixedKey) ?? null };
      },
      internalSetItem({ prefixedKey, data }: Item) {
        if (unreadable.has(prefixedKey)) throw new Error('An OS error occurred');
        items.set(prefixedKey, data);
      },
      internalRemoveItem({ prefixedKey }: Item) {
        unreadable.delete(prefixedKey);
        return { success: items.delete(prefixedKey) };
      },
    },
  });
});

it("keeps entries in the phone's own key store after a restart", async () => {
  await initSecureStore();
  expect(await secureStore().set('auth_token_key', 'a"b')).toBe(true);
  await secureStore().set('removed', 'x');
  await secureStore().remove('removed');
  const { SecureStore } = await import('./SecureStore');
  const { keyChain } = await import('./keyChain');
  const next = await SecureStore.open(keyChain());
  expect([...next.keys()]).toEqual(['auth_token_key']);
  expect(next.get('auth_token_key')).toBe('a"b');
});

it('ignores entries whose keys Android has lost, and replaces them only when they are written again', async () => {
  const { keyChain } = await import('./keyChain');
  await keyChain().write('token', 'a');
  await keyChain().write('draft', 'b');
  for (const key of items.keys()) if (!key.endsWith('token')) unreadable.add(key);
  expect(await keyChain().load()).toEqual([['token', 'a']]);
  for (const key of items.keys()) unreadable.add(key);
  const before = new Map(items);
  expect(await keyChain().load()).toEqual([]);
  expect(items).toEqual(before);
  await keyChain().write('token', 'c');
  expect(await keyChain().load()).toEqual([['token', 'c']]);
});

it('keeps the entries of an iPhone that is still locked', async () => {
  const { keyChain } = await import('./keyChain');
  await keyChain().write('token', 'a');
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
  for (const key of items.keys()) unreadable.add(key);
  await expect(keyChain().load()).rejects.toThrow('OS error');
  await expect(keyChain().write('token', 'b')).rejects.toThrow('OS error');
  unreadable.clear();
  expect(await keyChain().load()).toContainEqual(['token', 'a']);
});
