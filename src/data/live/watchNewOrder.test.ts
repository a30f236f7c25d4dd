import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { StreamManager } from '@/net/streams';
import { newOrderStateOf, watchNewOrder } from './watchNewOrder';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** Milliseconds until an order appears in the order history. */
const RECORDED_AFTER: Readonly<Record<string, number>> = { recorded: 0, 'recorded late': 4000 };

function startWatching() {
  const startedAt = Date.now();
  let sendMessage = (_: { readonly tick: unknown }) => {};
  const stream = {
    subscribe(_: string, onFrame: typeof sendMessage) {
      sendMessage = onFrame;
      return () => {};
    },
  };
  const watcher = watchNewOrder(stream as unknown as StreamManager, 'order', {
    list: { follow: () => () => {} },
    async readState(tick, id) {
      const [orderId, status, dealVolume, fetchMs = 0] = tick as [string, number, string, number?];
      if (fetchMs > 0) await new Promise((resolve) => setTimeout(resolve, fetchMs));
      return orderId === id ? newOrderStateOf({ status, dealVolume }) : null;
    },
    async fetchState(id) {
      const recordedAfter = RECORDED_AFTER[id] ?? Number.POSITIVE_INFINITY;
      return Date.now() - startedAt >= recordedAfter ? 'cancelled' : null;
    },
  });
  return { watcher, sendMessage: (...tick: unknown[]) => sendMessage({ tick }) };
}

test.each([
  ['is filled', 2, '5', 'placed'],
  ['is still open', 1, '0', 'placed'],
  ['was cancelled before it was filled', 4, '0', 'cancelled'],
  ['was cancelled after a part was filled', 4, '3', 'partlyFilled'],
  ['is being cancelled, and may still be filled', 5, '0', null],
  ['is being cancelled after a part was filled', 5, '3', 'partlyFilled'],
  ['has expired after a part was filled', 6, '3', 'partlyFilled'],
])('reports the state of an order that %s', async (_, status, filled, expected) => {
  const { watcher, sendMessage } = startWatching();
  sendMessage('other', 4, '0');
  sendMessage('mine', status, filled);
  const state = watcher.stateOf('mine');
  await vi.advanceTimersByTimeAsync(6000);
  expect(await state).toBe(expected);
});

test('uses a stream message that arrives up to a second after the order was confirmed', async () => {
  const { watcher, sendMessage } = startWatching();
  const cancelled = watcher.stateOf('mine');
  await vi.advanceTimersByTimeAsync(900);
  sendMessage('mine', 4, '0');
  expect(await cancelled).toBe('cancelled');
  const unknown = watcher.stateOf('another');
  await vi.advanceTimersByTimeAsync(6000);
  expect(await unknown).toBeNull();
});

test.each([
  ['mine', 'cancelled'],
  ['other', null],
])(
  'waits for the request that a stream message about the order "%s" causes, and returns %s',
  async (orderId, expected) => {
    const { watcher, sendMessage } = startWatching();
    sendMessage(orderId, 4, '0', 3000);
    const state = watcher.stateOf('mine');
    await vi.advanceTimersByTimeAsync(6000);
    expect(await state).toBe(expected);
  },
);

test.each([
  ['recorded', 'cancelled'],
  ['recorded late', 'cancelled'],
  ['never recorded', null],
])(
  'falls back to the order history if the stream sends nothing about an order that is %s, and returns %s',
  async (id, expected) => {
    const state = startWatching().watcher.stateOf(id);
    await vi.advanceTimersByTimeAsync(6000);
    expect(await state).toBe(expected);
  },
);
