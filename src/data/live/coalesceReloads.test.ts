import { expect, onTestFinished, test, vi } from 'vitest';
import { coalesceReloads } from './coalesceReloads';

test('sends one more request for all messages that arrive while a request is in flight', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const answers: (() => void)[] = [];
  const ask = vi.fn(() => new Promise<void>((resolve) => answers.push(resolve)));
  const hear = coalesceReloads(ask);
  const owner = {};
  for (let message = 0; message < 50; message++) {
    void hear(owner);
    await vi.advanceTimersByTimeAsync(100);
  }
  expect(ask).toHaveBeenCalledTimes(1);
  answers[0]?.();
  await vi.advanceTimersByTimeAsync(0);
  expect(ask).toHaveBeenCalledTimes(2);

  // Even with fast responses, at most one request per second is sent.
  answers[1]?.();
  void hear(owner);
  await vi.advanceTimersByTimeAsync(900);
  expect(ask).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(100);
  expect(ask).toHaveBeenCalledTimes(3);
  answers[2]?.();
  await vi.advanceTimersByTimeAsync(5000);
  expect(ask).toHaveBeenCalledTimes(3);
  void hear(owner);
  expect(ask).toHaveBeenCalledTimes(4);
});
