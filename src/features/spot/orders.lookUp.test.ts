import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { Decimal } from '@/lib/decimal';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { giveFunds } from '../../../sandbox/features/assets/accounts';
import { spotOrdersOf } from '../../../sandbox/features/spot/SpotOrders';
import { accountFromOptions } from '../../../sandbox/scenarios/accountFromOptions';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { spotOrderLookUp } from './orders.lookUp';
import type { OrderRequest } from './placing/orderRequest';

vi.mock('@/navigation', async (load) => ({ ...(await load<object>()), push: vi.fn() }));

const PATH = '/spot/api/order/create';
const shared = { symbol: 'BTCUSDT', price: null, type: '2' } as const;
const SOLD: OrderRequest = { ...shared, side: 'SELL', volume: '0.01' };
const BOUGHT: OrderRequest = { ...shared, side: 'BUY', volume: '500' };

let server: TestExchange;

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterEach(() => server.close());

const place = (body: OrderRequest) =>
  sendOnce({
    key: JSON.stringify(body),
    path: PATH,
    body,
    read: anything,
    lookUp: spotOrderLookUp(body),
  });
const findOrder = (order: OrderRequest) => spotOrderLookUp(order).find?.(anyTime);

test('finds a market sell by its quantity, but a market buy only by its pair', async () => {
  await place(SOLD);
  await place(BOUGHT);
  expect(await findOrder(SOLD)).toHaveLength(1);
  expect(await findOrder({ ...SOLD, volume: '0.02' })).toEqual([]);
  // The record contains the coins bought, not the amount that was sent.
  expect(await findOrder({ ...BOUGHT, volume: '600' })).toHaveLength(1);
});

test('does not take the record of an earlier market buy for one that never arrived', async () => {
  await place(BOUGHT);
  await fetch(`${server.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'default', responses: [{ path: PATH, status: 502 }] }),
  });
  const body = { ...BOUGHT, volume: '600' };
  const lookUp = { ...spotOrderLookUp(body), searchTimeout: 0 };
  expect(lookUp.title()).toBe('市价买入 600 USDT 的 BTC（现货、BTCUSDT）');
  expect(spotOrderLookUp(body, '0.01').title()).toBe('市价买入 0.01 BTC（现货、BTCUSDT）');
  expect(await sendOnce({ key: 'lost', path: PATH, body, read: anything, lookUp })).toEqual({
    kind: 'unknown',
  });
});

test('reports that the exchange has cancelled the unfilled rest of a market order', async () => {
  giveFunds(server.exchange(), { email: 'demo@tembix.test', coin: 'BTC', amount: '90000000' });
  const order = { ...SOLD, volume: '90000000' };
  await place(order);
  expect(await findOrder(order)).toMatchObject({
    deviationText: '部分成交，其余已被撤销',
    found: [expect.any(String)],
  });
});

/** Places more open orders than the exchange returns in one page. */
function placeManyOpenOrders() {
  const exchange = server.exchange();
  const pair = exchange.markets.find('spot', 'ETHUSDT');
  if (!pair) throw new Error('The sandbox has no pair ETHUSDT');
  const entry = {
    pair,
    side: 'BUY',
    price: new Decimal(1000),
    volume: new Decimal('0.01'),
  } as const;
  const account = accountFromOptions(exchange, {});
  for (let count = 0; count < 110; count++) spotOrdersOf(exchange).place(account, entry);
}

test.each([
  ['is still open, behind many newer orders', '50000', 'nowOrder'],
  ['was filled immediately', '200000', 'historyOrder'],
])('opens the list that contains the order: a limit order that %s', async (_, price, tab) => {
  const order: OrderRequest = { ...BOUGHT, type: '1', price, volume: '0.001' };
  await place(order);
  const found = (await findOrder(order)) as readonly string[];
  expect(found).toHaveLength(1);
  placeManyOpenOrders();
  await spotOrderLookUp(order).openRecords?.(found);
  expect(push).toHaveBeenLastCalledWith('/spotOrderScreen', { tab });
});
