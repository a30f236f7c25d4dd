import { expect, onTestFinished, test, vi } from 'vitest';
import { coalesceReloads } from './coalesceReloads';

test('sends one more request for all messages that arrive while a request is in flight', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const responses: (() => void)[] = [];
  const reload = vi.fn(() => new Promise<void>((resolve) => responses.push(resolve)));
  const onMessage = coalesceReloads(reload);
  const owner = {};
  for (let message = 0; message < 50; message++) {
    void onMessage(owner);
    await vi.advanceTimersByTimeAsync(100);
  }
  expect(reload).toHaveBeenCalledTimes(1);
  responses[0]?.();
  await vi.advanceTimersByTimeAsync(0);
  expect(reload).toHaveBeenCalledTimes(2);

  // Even with fast responses, at most one request per second is sent.
  responses[1]?.();
  void onMessage(owner);
  await vi.advanceTimersByTimeAsync(900);
  expect(reload).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(100);
  expect(reload).toHaveBeenCalledTimes(3);
  responses[2]?.();
  await vi.advanceTimersByTimeAsync(5000);
  expect(reload).toHaveBeenCalledTimes(3);
  void onMessage(owner);
  expect(reload).toHaveBeenCalledTimes(4);
});
