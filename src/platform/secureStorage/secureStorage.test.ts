import { expect, test, vi } from 'vitest';
import { initSecureStore, lateSecureStore, memoryVault, secureStore } from '.';

test('starts with an empty store if the database never responds', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const opened = initSecureStore({ load: () => new Promise(() => {}), async write() {} });
  await vi.advanceTimersByTimeAsync(5_000);
  await opened;
  expect(await secureStore().set('token', 'a')).toBe(true);
  expect(secureStore().get('token')).toBe('a');
});

test("provides the device's store later if it responds too late for the start", async () => {
  vi.useFakeTimers();
  const { load, write } = memoryVault({ token: 'kept' });
  const slow = () => new Promise((resolve) => setTimeout(resolve, 8_000)).then(load);
  const opened = initSecureStore({ load: slow, write });
  await vi.advanceTimersByTimeAsync(5_000);
  await opened;
  expect(secureStore().get('token')).toBeNull();
  await vi.advanceTimersByTimeAsync(3_000);
  expect((await lateSecureStore).get('token')).toBe('kept');
});
