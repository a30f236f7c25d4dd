import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { futuresPrivateStream, type StreamManager } from '@/net/streams';
import { privateList } from './privateList';

afterEach(() => {
  vi.useRealTimers();
});

test('polls less often after each failure, and at the normal rate again after a success', async () => {
  vi.useFakeTimers();
  let response: readonly string[] | null = null;
  const load = vi.fn(async () => response);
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
  response = [];
  expect(await pollFor(31)).toBeGreaterThan(0);
  expect(await pollFor(10)).toBe(10);
});

test('distrusts a response that contradicts a recent stream message, and fetches the list again', async () => {
  vi.useFakeTimers();
  let sendMessage = (_: readonly string[]) => {};
  const stream = {
    subscribe(_: string, onFrame: (frame: { readonly tick: unknown }) => void) {
      sendMessage = (tick) => onFrame({ tick });
      return () => {};
    },
  };
  let response = ['old'];
  const list = privateList<string>({
    stream: stream as unknown as StreamManager,
    channel: 'a',
    merge: (_, { tick }) => tick as readonly string[],
    load: async () => response,
  });
  onTestFinished(list.follow(() => {}));
  await list.reload();
  expect(list.get()).toEqual(['old']);

  sendMessage(['old', 'new']);
  await list.reload();
  expect(list.get()).toEqual(['old', 'new']);
  response = ['new'];
  await vi.advanceTimersByTimeAsync(2000);
  expect(list.get()).toEqual(['new']);
});
