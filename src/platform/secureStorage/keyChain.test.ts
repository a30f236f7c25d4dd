import { beforeAll, expect, it } from 'vitest';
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
      getPrefixedKeys: ({ prefix }: { prefix: string }) => ({
        keys: [...items.keys()].filter((key) => key.startsWith(prefix)),
      }),
      internalGetItem({ prefixedKey }: Item) {
        if (unreadable.has(prefixedKey)) throw new Error('An OS error occurred');
        return { data: items.get(prefixedKey) ?? null };
      },
      internalSetItem: ({ prefixedKey, data }: Item) => void items.set(prefixedKey, data),
      internalRemoveItem: ({ prefixedKey }: Item) => ({ success: items.delete(prefixedKey) }),
    },
  });
});

it('keeps entries in the phone’s own key store from one run to the next', async () => {
  await initSecureStore();
  expect(await secureStore().set('auth_token_key', 'a"b')).toBe(true);
  await secureStore().set('left', 'x');
  await secureStore().remove('left');
  const { SecureStore } = await import('./SecureStore');
  const { keyChain } = await import('./keyChain');
  const next = await SecureStore.open(keyChain());
  expect([...next.keys()]).toEqual(['auth_token_key']);
  expect(next.get('auth_token_key')).toBe('a"b');
});

it('does without an entry that the phone can’t read any more, but not without all of several', async () => {
  const { keyChain } = await import('./keyChain');
  await keyChain().write('token', 'a');
  await keyChain().write('draft', 'b');
  for (const key of items.keys()) if (!key.endsWith('token')) unreadable.add(key);
  expect(await keyChain().load()).toEqual([['token', 'a']]);
  for (const key of items.keys()) unreadable.add(key);
  await expect(keyChain().load()).rejects.toThrow('OS error');
  for (const key of [...items.keys()].slice(1)) items.delete(key);
  expect(await keyChain().load()).toEqual([]);
});
