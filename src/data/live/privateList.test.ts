import { afterEach, expect, test, vi } from 'vitest';
import { futuresPrivateStream } from '@/net/streams';
import { privateList } from './privateList';

afterEach(() => {
  vi.useRealTimers();
});

test('an exchange that fails is asked less and less often, and as before when it has answered', async () => {
  vi.useFakeTimers();
  let answer: readonly string[] | null = null;
  const load = vi.fn(async () => answer);
  const list = privateList({ stream: futuresPrivateStream, channel: 'a', merge: () => null, load });
  async function pollFor(seconds: number) {
    load.mockClear();
    for (let second = 0; second < seconds; second++) {
      list.poll();
      await vi.advanceTimersByTimeAsync(1000);
    }
    return load.mock.calls.length;
  }
  expect(await pollFor(3)).toBe(3);
  expect(await pollFor(60)).toBe(5);
  await list.reload();
  expect(load).toHaveBeenCalledTimes(6);
  answer = [];
  expect(await pollFor(31)).toBeGreaterThan(0);
  expect(await pollFor(10)).toBe(10);
});
