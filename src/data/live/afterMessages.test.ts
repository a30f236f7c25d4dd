import { expect, onTestFinished, test, vi } from 'vitest';
import { afterMessages } from './afterMessages';

test('messages that come faster than answers are one more request, after the answer', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const answers: (() => void)[] = [];
  const ask = vi.fn(() => new Promise<void>((resolve) => answers.push(resolve)));
  const hear = afterMessages(ask);
  const owner = {};
  for (let message = 0; message < 50; message++) {
    void hear(owner);
    await vi.advanceTimersByTimeAsync(100);
  }
  expect(ask).toHaveBeenCalledTimes(1);
  answers[0]?.();
  await vi.advanceTimersByTimeAsync(0);
  expect(ask).toHaveBeenCalledTimes(2);

  // A quick answer is no reason to ask ten times a second.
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
