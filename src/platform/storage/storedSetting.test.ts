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

const side = () =>
  storedSetting('kSpotOrderLayoutType', oneOf('left', 'right'), 'right', { of: 'user' });

test('keeps the format of existing entries, and notifies everything that uses the same key', async () => {
  await resetKvStore({ kSpotOrderLayoutType: 'left', size: '{"width":"wide"}' });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const [here, there] = [side(), side()];
  const heard = vi.fn(() => there.get());
  const stop = there.subscribe(heard);
  expect(here.get()).toBe('left');
  here.set('right');
  expect(heard).toHaveReturnedWith('right');
  expect(readStored('kSpotOrderLayoutType')).toBe('right');

  stop();
  here.set('left');
  expect(heard).toHaveBeenCalledOnce();

  const size = storedSetting('size', record({ width: integer }), { width: 1 }, { of: 'phone' });
  expect(size.get()).toEqual({ width: 1 });
  size.set({ width: 5 });
  expect(size.get()).toEqual({ width: 5 });
  expect(size.get()).toBe(size.get());
});

test('keeps a separate choice for each user', async () => {
  await resetKvStore();
  const layout = side();
  const heard = vi.fn();
  layout.subscribe(heard);
  setStorageUser('1');
  layout.set('left');
  heard.mockClear();
  setStorageUser('2');
  expect(heard).toHaveBeenCalled();
  expect(layout.get()).toBe('right');
  setStorageUser('1');
  expect(layout.get()).toBe('left');
});

test('gives a choice from before the sign-in to the first user without their own, and to nobody else', async () => {
  await resetKvStore({
    kSpotOrderLayoutType: 'left',
    [keyOfUser('kSpotOrderLayoutType', '3')]: 'right',
  });
  const layout = side();
  const seenBy = (uid: string | null) => {
    setStorageUser(uid);
    return layout.get();
  };
  expect(['3', '1', '2', null, '1'].map(seenBy)).toEqual([
    'right',
    'left',
    'right',
    'right',
    'left',
  ]);
});

test('keeps a choice that the device refuses until the app is closed, and tries to save it again next time', async () => {
  vi.resetModules();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const written = vi.fn<KeyValueBackend['write']>();
  written.mockImplementationOnce(() => {
    throw new Error('full');
  });
  const storage = await import('.');
  await storage.initKvStore({ load: async () => [], write: written });
  const layout = storage.storedSetting('layout', oneOf('left', 'right'), 'right', { of: 'user' });
  expect(layout.set('left')).toBe(false);
  expect(layout.get()).toBe('left');
  expect(layout.set('left')).toBe(true);
  expect(written).toHaveBeenCalledTimes(2);
});
