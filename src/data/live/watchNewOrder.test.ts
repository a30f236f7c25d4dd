import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { StreamManager } from '@/net/streams';
import { fateOf, watchNewOrder } from './watchNewOrder';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** Milliseconds until an order appears in the order history. */
const RECORDED_AFTER: Readonly<Record<string, number>> = { recorded: 0, 'recorded late': 4000 };

function listen() {
  const begunAt = Date.now();
  let tell = (_: { readonly tick: unknown }) => {};
  const stream = {
    subscribe(_: string, onFrame: typeof tell) {
      tell = onFrame;
      return () => {};
    },
  };
  const news = watchNewOrder(stream as unknown as StreamManager, 'order', {
    list: { follow: () => () => {} },
    async fateIn(tick, id) {
      const [named, status, dealVolume, askingMs = 0] = tick as [string, number, string, number?];
      if (askingMs > 0) await new Promise((resolve) => setTimeout(resolve, askingMs));
      return named === id ? fateOf({ status, dealVolume }) : null;
    },
    async ask(id) {
      const recordedAfter = RECORDED_AFTER[id] ?? Number.POSITIVE_INFINITY;
      return Date.now() - begunAt >= recordedAfter ? 'cancelled' : null;
    },
  });
  return { news, tell: (...tick: unknown[]) => tell({ tick }) };
}

test.each([
  ['is filled', 2, '5', 'placed'],
  ['is still open', 1, '0', 'placed'],
  ['was cancelled before it was filled', 4, '0', 'cancelled'],
  ['was cancelled after a part was filled', 4, '3', 'partlyFilled'],
  ['is being cancelled, and may still be filled', 5, '0', null],
  ['is being cancelled after a part was filled', 5, '3', 'partlyFilled'],
  ['has expired after a part was filled', 6, '3', 'partlyFilled'],
])('reports the fate of an order that %s', async (_, status, filled, fate) => {
  const { news, tell } = listen();
  tell('other', 4, '0');
  tell('mine', status, filled);
  const answer = news.of('mine');
  await vi.advanceTimersByTimeAsync(6000);
  expect(await answer).toBe(fate);
});

test('uses a stream message that arrives up to a second after the order was confirmed', async () => {
  const { news, tell } = listen();
  const soon = news.of('mine');
  await vi.advanceTimersByTimeAsync(900);
  tell('mine', 4, '0');
  expect(await soon).toBe('cancelled');
  const never = news.of('another');
  await vi.advanceTimersByTimeAsync(6000);
  expect(await never).toBeNull();
});

test.each([
  ['mine', 'cancelled'],
  ['other', null],
])(
  'waits for the request that a stream message about the order "%s" causes, and returns %s',
  async (named, fate) => {
    const { news, tell } = listen();
    tell(named, 4, '0', 3000);
    const answer = news.of('mine');
    await vi.advanceTimersByTimeAsync(6000);
    expect(await answer).toBe(fate);
  },
);

test.each([
  ['recorded', 'cancelled'],
  ['recorded late', 'cancelled'],
  ['never recorded', null],
])(
  'falls back to the order history if the stream sends nothing about an order that is %s, and returns %s',
  async (id, fate) => {
    const answer = listen().news.of(id);
    await vi.advanceTimersByTimeAsync(6000);
    expect(await answer).toBe(fate);
  },
);
