/*
 * Checks how `storedChoice` reads, shares and separates values by user. The store and the current
 * user are module state, so the first three tests begin with `resetKvStore`, which replaces the
 * store and clears the user. The last one loads the modules anew to open a store whose backend
 * fails once.
 */
import { expect, test, vi } from 'vitest';
import { integer, oneOf, record } from '@/lib/read';
import {
  type KeyValueBackend,
  keyOfUser,
  readStored,
  resetKvStore,
  setScopeUid,
  storedChoice,
} from '.';

/**
 * Each call creates a holder with its own parsed value; holders with the same key share only the
 * stored text and the watchers.
 */
const side = () =>
  storedChoice('kSpotOrderLayoutType', oneOf('left', 'right'), 'right', { of: 'user' });

test('a choice is kept in the form that is on devices already, and read by every holder', async () => {
  // `size` is valid JSON, but its width isn't an integer, so `read` refuses it and the usual width
  // 1 applies.
  await resetKvStore({ kSpotOrderLayoutType: 'left', size: '{"width":"wide"}' });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const [here, there] = [side(), side()];
  // Reads through the other holder during the notification, which shows that the new text is in
  // place before watchers are called.
  const heard = vi.fn(() => there.get());
  const stop = there.subscribe(heard);
  expect(here.get()).toBe('left');
  here.set('right');
  expect(heard).toHaveReturnedWith('right');
  // With no user set, a choice `of: 'user'` is under the plain key, as bare text without JSON
  // quotes.
  expect(readStored('kSpotOrderLayoutType')).toBe('right');

  stop();
  here.set('left');
  expect(heard).toHaveBeenCalledOnce();

  const size = storedChoice('size', record({ width: integer }), { width: 1 }, { of: 'phone' });
  expect(size.get()).toEqual({ width: 1 });
  size.set({ width: 5 });
  expect(size.get()).toEqual({ width: 5 });
  // Unchanged text must return the same object: `useSyncExternalStore` compares snapshots by
  // identity and would keep rendering otherwise.
  expect(size.get()).toBe(size.get());
});

test("each user has their own choice, and the next one doesn't see it", async () => {
  await resetKvStore();
  const layout = side();
  const heard = vi.fn();
  layout.subscribe(heard);
  setScopeUid('1');
  layout.set('left');
  // Forgets the calls caused by user 1, so that the next expectation depends on the switch to user
  // 2 alone.
  heard.mockClear();
  setScopeUid('2');
  expect(heard).toHaveBeenCalled();
  expect(layout.get()).toBe('right');
  setScopeUid('1');
  expect(layout.get()).toBe('left');
});

test('what was chosen before signing in goes to whoever signs in first, and to nobody else', async () => {
  await resetKvStore({
    kSpotOrderLayoutType: 'left',
    [keyOfUser('kSpotOrderLayoutType', '3')]: 'right',
  });
  const layout = side();
  const seenBy = (uid: string | null) => {
    setScopeUid(uid);
    return layout.get();
  };
  // User 3 has their own 'right' and leaves the plain 'left' alone. User 1 takes it over, which
  // removes the plain entry, so user 2 and nobody get the usual 'right'.
  expect(['3', '1', '2', null, '1'].map(seenBy)).toEqual([
    'right',
    'left',
    'right',
    'right',
    'left',
  ]);
});

test('what the device refuses holds for this run, and is offered to it again', async () => {
  // `initKvStore` returns early once a store is open, so this test needs modules that have none
  // yet.
  vi.resetModules();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const written = vi.fn<KeyValueBackend['write']>();
  written.mockImplementationOnce(() => {
    throw new Error('full');
  });
  const storage = await import('.');
  await storage.initKvStore({ load: async () => [], write: written });
  const layout = storage.storedChoice('layout', oneOf('left', 'right'), 'right', { of: 'user' });
  expect(layout.set('left')).toBe(false);
  expect(layout.get()).toBe('left');
  expect(layout.set('left')).toBe(true);
  expect(written).toHaveBeenCalledTimes(2);
});
