/*
 * Lets a language switch fail between two successful loads, with the built-in texts mocked, and
 * reads the outcome from the shared text table.
 */
import { expect, test, vi } from 'vitest';
import { resetKvStore } from '@/platform/storage';
import { displayTexts, refreshTexts } from './displayTexts';
import { firstPageTexts } from './loadBuiltInTexts';
import { textTable } from './textTable';

vi.mock('./loadBuiltInTexts');

test('still updates the displayed language after another one failed to load', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await resetKvStore({});
  const load = vi.mocked(firstPageTexts);
  load.mockResolvedValueOnce({ common_cancel: 'Cancel' });
  await displayTexts('en-US');
  load.mockRejectedValueOnce(new Error('no network'));
  await expect(displayTexts('ru-RU')).rejects.toThrow('no network');
  load.mockResolvedValueOnce({ common_cancel: 'Never mind' });
  // Loads anything only because the failed call has set the latest locale back to `en-US`; with
  // `ru-RU` still there, it would return at once.
  await refreshTexts('en-US');
  expect(textTable.getState()).toEqual({
    locale: 'en-US',
    messages: { common_cancel: 'Never mind' },
  });
});
