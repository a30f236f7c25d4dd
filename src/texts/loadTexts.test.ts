/*
 * Loads one language, fails to load a second, then refreshes the first, and compares what the
 * shared text table holds at the end.
 */
import { expect, test, vi } from 'vitest';
import { resetKvStore } from '@/platform/storage';
import { firstPack } from './builtInPack';
import { loadTexts, refreshTexts } from './loadTexts';
import { textTable } from './table';

vi.mock('./builtInPack');

test('after a language that can’t be had newer texts of the one on screen still count', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // With no stored version, `keptVersion` is max(1, 0) = 1, so `keptPack` returns {} and the
  // messages come from `firstPack` alone.
  await resetKvStore({});
  const load = vi.mocked(firstPack);
  load.mockResolvedValueOnce({ common_cancel: 'Cancel' });
  await loadTexts('en-US');
  load.mockRejectedValueOnce(new Error('no network'));
  await expect(loadTexts('ru-RU')).rejects.toThrow('no network');
  load.mockResolvedValueOnce({ common_cancel: 'Never mind' });
  await refreshTexts('en-US');
  expect(textTable.getState()).toEqual({
    locale: 'en-US',
    messages: { common_cancel: 'Never mind' },
  });
});
