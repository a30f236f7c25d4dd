/*
 * Checks `storedSetting` together with the entries below it: format, notifications, separation by
 * user and failed writes. Values pass through a store that all settings share, while each setting
 * caches only its last parsed text. Tests that change the user rely on `resetKvStore` to begin
 * without one.
 */
import { expect, test, vi } from 'vitest';
import { integer, oneOf, record } from '@/lib/read';
import {
  type KeyValueBackend,
  keyOfUser,
  readStored,
  resetKvStore,
  setStorageUser,
  storedSetting,
} from '.';

/**
 * Returns a new setting each time, so two of them can only learn of each other's changes through
 * the shared store.
 */
const layoutSetting = () =>
  storedSetting('kSpotOrderLayoutType', oneOf('left', 'right'), 'right', { of: 'user' });

test('keeps the format of existing entries, and notifies everything that uses the same key', async () => {
  await resetKvStore({ kSpotOrderLayoutType: 'left', size: '{"width":"wide"}' });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const [first, second] = [layoutSetting(), layoutSetting()];
  // `second` has to notice by itself that the text differs from its cached one, since only `first`
  // is written to.
  const onChange = vi.fn(() => second.get());
  const stop = second.subscribe(onChange);
  expect(first.get()).toBe('left');
  first.set('right');
  expect(onChange).toHaveReturnedWith('right');
  expect(readStored('kSpotOrderLayoutType')).toBe('right');

  // After this the count must stay at one, although the entry changes again.
  stop();
  first.set('left');
  expect(onChange).toHaveBeenCalledOnce();

  // The stored width is the text "wide", which `integer` rejects, so the default of 1 is returned
  // without replacing the entry.
  const size = storedSetting('size', record({ width: integer }), { width: 1 }, { of: 'phone' });
  expect(size.get()).toEqual({ width: 1 });
  size.set({ width: 5 });
  expect(size.get()).toEqual({ width: 5 });
  // Both reads find the same text, so the parsed object is reused. A new object each time would
  // make `useStoredSetting` render without end.
  expect(size.get()).toBe(size.get());
});

test('keeps a separate choice for each user', async () => {
  await resetKvStore();
  const layout = layoutSetting();
  const onChange = vi.fn();
  layout.subscribe(onChange);
  setStorageUser('1');
  layout.set('left');
  // Saving 'left' and signing in as user 1 have already notified the listener; only the switch to
  // user 2 may count here.
  onChange.mockClear();
  setStorageUser('2');
  expect(onChange).toHaveBeenCalled();
  expect(layout.get()).toBe('right');
  setStorageUser('1');
  expect(layout.get()).toBe('left');
});

test('gives a choice from before the sign-in to the first user without their own, and to nobody else', async () => {
  await resetKvStore({
    kSpotOrderLayoutType: 'left',
    [keyOfUser('kSpotOrderLayoutType', '3')]: 'right',
  });
  const layout = layoutSetting();
  const layoutOf = (uid: string | null) => {
    setStorageUser(uid);
    return layout.get();
  };
  // The order matters: user 3 comes first to show that having an own value leaves the shared
  // 'left' for user 1. The last '1' shows that the moved value stays with them.
  expect(['3', '1', '2', null, '1'].map(layoutOf)).toEqual([
    'right',
    'left',
    'right',
    'right',
    'left',
  ]);
});

test('keeps a choice that the device refuses until the app is closed, and tries to save it again next time', async () => {
  // Gives the dynamic import below its own module state, without the store that earlier tests have
  // opened.
  vi.resetModules();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const write = vi.fn<KeyValueBackend['write']>();
  // Only the first write throws. The second one succeeds, as the mock then returns undefined.
  write.mockImplementationOnce(() => {
    throw new Error('full');
  });
  const storage = await import('.');
  await storage.initKvStore({ load: async () => [], write });
  const layout = storage.storedSetting('layout', oneOf('left', 'right'), 'right', { of: 'user' });
  expect(layout.set('left')).toBe(false);
  expect(layout.get()).toBe('left');
  // The same value is set again and must still reach the backend, because the first attempt wasn't
  // saved.
  expect(layout.set('left')).toBe(true);
  expect(write).toHaveBeenCalledTimes(2);
});
