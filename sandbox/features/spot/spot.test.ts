import { afterAll, beforeEach, describe, expect, test } from 'vitest';
import { DAY } from '@/lib/dates';
import { refusals } from '../../http/refusals';
import { fullOrderBook } from '../../markets/fullOrderBook';
import { beginScenario } from '../../scenarios';
import { startTestExchange } from '../../testing';
import { giveFunds } from '../assets/accounts';
import { OrderStatus } from './SpotOrder';
import { spotOrdersOf } from './SpotOrders';

const NOW = Date.UTC(2026, 4, 20, 12);
let now = NOW;
const server = await startTestExchange({ seed: 4, now: () => now });

beforeEach(() => {
  now = NOW;
  server.reset();
});
afterAll(() => server.close());

const request = (path: string, body: object = {}, uid = '10000002', headers?: object) =>
  server.request(path, body, uid, headers);

const placeOrder = (body: object, uid?: string, headers?: object) =>
  request(
    'spot/api/order/create',
    { symbol: 'BTCUSDT', side: 'BUY', type: '1', price: null, ...body },
    uid,
    headers,
  );

async function fetchBalance(name: string) {
  const { data } = await request('spot/api/finance/v4/account_balance');
  return data.allCoinMap[name];
}

const openOrders = async (uid?: string) =>
  (await request('spot/api/order/list/new/all', { page: 1, pageSize: 20 }, uid)).data.orderList;

const lastPrice = () => {
  const pair = server.exchange().markets.find('spot', 'BTCUSDT');
  return Math.round(pair?.pricePath.priceAt(now) ?? 0);
};

test('freezes the cost of an open order, and releases it when the order is cancelled', async () => {
  const before = await fetchBalance('USDT');
  const price = String(lastPrice() - 4000);
  const { data } = await placeOrder({ price, volume: '0.05' });
  const frozen = await fetchBalance('USDT');
  expect(Number(frozen.lock_balance)).toBeCloseTo(Number(price) * 0.05, 8);
  expect(frozen.allBalance).toBe(before.allBalance);

  const [id] = data;
  expect(await request('spot/api/order/cancel', { symbol: 'btcusdt', orderId: id })).toMatchObject({
    code: '0',
  });
  expect(await fetchBalance('USDT')).toMatchObject({
    lock_balance: '0',
    normal_balance: before.normal_balance,
  });
  expect((await request('spot/api/order/cancel', { symbol: 'btcusdt', orderId: id })).code).toBe(
    refusals.orderDone().code,
  );
});

test('shows an open order in the order book at its price, rounded away from the market', async () => {
  const pair = server.exchange().markets.find('spot', 'BTCUSDT');
  if (!pair) throw new Error('BTCUSDT is not listed');
  const price = lastPrice() - 2.5;
  const bidVolumeAt = (step: string, at: number) =>
    Number(new Map(fullOrderBook(pair, step, now).bids).get(at.toFixed(step === '1' ? 0 : 1)) ?? 0);
  const before = [bidVolumeAt('0.1', price), bidVolumeAt('1', Math.floor(price))];
  await placeOrder({ price: String(price), volume: '0.04' });
  const after = [bidVolumeAt('0.1', price), bidVolumeAt('1', Math.floor(price))];
  expect(after.map((volume, index) => volume - (before[index] ?? 0))).toEqual([
    expect.closeTo(0.04, 8),
    expect.closeTo(0.04, 8),
  ]);
  await request('spot/api/order/cancel/all', { symbol: '' });
  expect(bidVolumeAt('1', Math.floor(price))).toBe(before[1]);
});

test('fills a market order from the order book, charges the fee in the received coin, and leaves nothing frozen', async () => {
  const [usdtBefore, btcBefore] = [await fetchBalance('USDT'), await fetchBalance('BTC')];
  await placeOrder({ type: '2', volume: '1000' });
  const { data } = await request('spot/api/trade/new', { page: 1, pageSize: 20 });
  const bought = data.orderList.reduce(
    (sum: number, fill: { volume: number }) => sum + fill.volume,
    0,
  );
  const paid = data.orderList.reduce(
    (sum: number, fill: { volume: number; price: number }) => sum + fill.volume * fill.price,
    0,
  );
  expect(paid).toBeGreaterThan(990);
  expect(paid).toBeLessThanOrEqual(1000);
  const after = await fetchBalance('USDT');
  expect(Number(usdtBefore.normal_balance) - Number(after.normal_balance)).toBeCloseTo(paid, 6);
  expect(after.lock_balance).toBe('0');
  expect(Number((await fetchBalance('BTC')).normal_balance)).toBeCloseTo(
    Number(btcBefore.normal_balance) + bought * 0.999,
    8,
  );
});

test('fills a limit order in several parts once the market reaches its price', async () => {
  const last = lastPrice();
  await placeOrder({ price: String(last - 100), volume: '0.03' });
  while (lastPrice() > last - 101) now += 1000;
  spotOrdersOf(server.exchange()).match();
  expect(await openOrders()).toMatchObject([
    { deal_volume: '0.01', status: OrderStatus.partlyFilled },
  ]);
  spotOrdersOf(server.exchange()).match();
  spotOrdersOf(server.exchange()).match();
  expect(await openOrders()).toEqual([]);
  const { data } = await request('spot/api/order/entrust_history/new', {
    page: 1,
    pageSize: 20,
    symbol: '',
    startDate: new Date(NOW - 1000).toISOString(),
    endDate: new Date(now).toISOString(),
  });
  expect(data.orderList).toMatchObject([
    { deal_volume: '0.03', status: OrderStatus.filled, status_text: 'Filled' },
  ]);
});

test('matches orders of different accounts: the best price first, then the oldest order', async () => {
  beginScenario(server.exchange(), 'new user', {});
  giveFunds(server.exchange(), { email: 'new@tembix.test', coin: 'BTC', amount: '1' });
  const pair = server.exchange().markets.find('spot', 'BTCUSDT');
  if (!pair) throw new Error('BTCUSDT is not listed');
  const bestPrices = () => {
    const { asks, bids } = fullOrderBook(pair, '0.01', now);
    return [Number(asks[0]?.[0]), Number(bids[0]?.[0])] as const;
  };
  // Wait until the spread has room for a price one step below the lowest ask.
  while (bestPrices()[0] - bestPrices()[1] < 0.015) now += 1000;
  const [lowestAsk] = bestPrices();
  const price = (lowestAsk - 0.01).toFixed(2);
  const sellers = ['10000002', '10000009'];
  for (const uid of sellers) {
    await placeOrder({ side: 'SELL', price, volume: '0.01' }, uid);
  }
  await placeOrder({ price: (lowestAsk + 1).toFixed(2), volume: '0.015' }, '10000001');
  const sold = await Promise.all(sellers.map((uid) => openOrders(uid)));
  expect(sold).toMatchObject([[], [{ deal_volume: '0.005', avg_price: price }]]);
});

test('fills a large order at worse and worse prices beyond the displayed book, but never beyond its limit', async () => {
  giveFunds(server.exchange(), { email: 'second@tembix.test', coin: 'USDT', amount: '500000000' });
  const limit = lastPrice() + 1000;
  await placeOrder({ price: String(limit), volume: '2000' });
  spotOrdersOf(server.exchange()).match();
  const fills = spotOrdersOf(server.exchange()).fillsOf('10000002');
  const prices = fills.map(({ price }) => price.toNumber()).reverse();
  expect(prices).toEqual(prices.toSorted((one, other) => one - other));
  expect(prices.at(-1)).toBeLessThanOrEqual(limit);
  expect(prices.at(-1)).toBeGreaterThan(limit - 100);
  expect(await openOrders()).toMatchObject([{ status: OrderStatus.partlyFilled }]);
});

test('returns the first response to a repeated request, and places or cancels the order only once', async () => {
  const timestamp = String(NOW);
  const place = () => placeOrder({ price: '50000', volume: '0.01' }, undefined, { timestamp });
  const [first, second] = [await place(), await place()];
  expect(second.data).toEqual(first.data);
  expect(await openOrders()).toHaveLength(1);
  const body = { symbol: 'BTCUSDT', orderId: first.data[0] };
  const cancel = () => request('spot/api/order/cancel', body, undefined, { timestamp });
  expect([(await cancel()).code, (await cancel()).code]).toEqual(['0', '0']);
});

test('starts a scenario any number of times, even if its last orders are still open', async () => {
  const { exchange } = server;
  for (let round = 0; round < 9; round++) beginScenario(exchange(), 'open orders', {});
  expect(await openOrders('10000001')).toHaveLength(3);
  for (let round = 0; round < 2; round++) {
    beginScenario(exchange(), 'new user', {});
    giveFunds(exchange(), { email: 'new@tembix.test', coin: 'USDT', amount: '1000' });
    expect(await openOrders('10000009')).toEqual([]);
    await placeOrder({ price: '90000', volume: '0.01' }, '10000009');
    exchange().clock.advance(DAY);
  }
});

describe('refuses', () => {
  test.each([
    ['an order for more than the balance', { price: '90000', volume: '5' }, '31010'],
    ['a price with too many decimals', { price: '90000.001', volume: '0.01' }, '31002'],
    ['a quantity with too many decimals', { price: '90000', volume: '0.0000001' }, '31002'],
    ['a price far from the market price', { price: '1000', volume: '0.01' }, '31004'],
    ['an amount below the minimum', { type: '2', volume: '4.99' }, '31003'],
    ['a pair that is not trading yet', { symbol: 'MOVEUSDT', type: '2', volume: '10' }, '31001'],
    ['a price in exponential notation', { price: '9e4', volume: '0.01' }, '10001'],
  ])('%s', async (_what, body, code) => {
    const response = await placeOrder(body);
    expect(response).toMatchObject({ code, succ: false });
    expect(await openOrders()).toEqual([]);
    expect((await fetchBalance('USDT')).lock_balance).toBe('0');
  });
});
