import { expect, test, vi } from 'vitest';
import { initSecureStore, secureStore } from '.';

test('a database that never answers keeps nobody from starting', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const opened = initSecureStore({ load: () => new Promise(() => {}), async write() {} });
  await vi.advanceTimersByTimeAsync(5_000);
  await opened;
  expect(await secureStore().set('token', 'a')).toBe(true);
  expect(secureStore().get('token')).toBe('a');
});
