/*
 * Runs sendOrder against a sandbox exchange and checks both the outcome and whether a search was
 * begun. Each test gets a new exchange, connected to and signed in to before anything is sent.
 * Scenarios then lose answers, fail them or cut the network.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import type { OrderRequest } from './orderRequest';
import { sendOrder } from './sendOrder';

const PATH = '/spot/api/order/create';
const LIMIT: OrderRequest = {
  side: 'BUY',
  price: '60000.0',
  volume: '0.0100',
  symbol: 'BTCUSDT',
  type: '1',
};
const MARKET: OrderRequest = { ...LIMIT, price: null, volume: '250', type: '2' };

let server: TestExchange;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The pauses between the looks; nothing else waits as long.
  const wait = globalThis.setTimeout;
  // Matches the pause between looks by its exact length: if that changes, the tests wait in real
  // time. Five looks have four pauses, so 80 ms here in place of 12 seconds.
  vi.stubGlobal('setTimeout', (action: () => void, ms = 0, ...rest: []) =>
    wait(action, ms === 3000 ? 20 : ms, ...rest),
  );
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterEach(async () => {
  vi.unstubAllGlobals();
  await server.close();
});

const begin = (name: string, options = {}) =>
  fetch(`${server.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name, ...options }),
  });

/**
 * Counted in the exchange itself, so it shows what really arrived, whatever sendOrder answers.
 */
const ordersAtExchange = () => server.exchange().spotOrders.ordersOf('10000001').length;

async function send(request: OrderRequest) {
  const onSearch = vi.fn();
  const outcome = await sendOrder(request, onSearch);
  return { ...outcome, searched: onSearch.mock.calls.length };
}

test.each([
  ['limit', LIMIT],
  ['market', MARKET],
])(
  'a %s order whose answer is lost is found, and not taken for the next one',
  async (_, request) => {
    expect(await send(request)).toEqual({ kind: 'placed', searched: 0 });
    await begin('lost answers', { path: PATH });
    // Both orders have the same fields. The search tells them apart only because the first one's
    // id was noted when its answer came.
    expect(await send(request)).toEqual({ kind: 'placed', searched: 1 });
    expect(ordersAtExchange()).toBe(2);

    // A 502 leaves it open whether the order arrived, so a search starts. Two looks without a new
    // order end it as missing, and the count stays at 2.
    const answers = [{ path: PATH, status: 502 }];
    await begin('default', { answers });
    expect(await send(request)).toEqual({ kind: 'missing', searched: 1 });
    expect(ordersAtExchange()).toBe(2);
  },
);

test('a refusal is final', async () => {
  // 900 at a price of 60000 would cost 54,000,000, more than the balance. The exchange did answer,
  // so no search follows.
  const outcome = await send({ ...LIMIT, volume: '900' });
  expect(outcome).toEqual({ kind: 'refused', message: '余额不足', searched: 0 });
});

test('without a connection nobody knows', async () => {
  await begin('no network');
  expect(await send(LIMIT)).toEqual({ kind: 'unknown', searched: 1 });
});
