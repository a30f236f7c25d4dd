import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { futuresPublicStream, spotPublicStream } from '@/net/streams';
import { installWebSocket } from '@/net/streams/testing/installWebSocket';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { latestDeals } from './deals';
import {
  bestPrices,
  formatPriceToStep,
  mergeLevels,
  orderBookKey,
  orderBooks,
  readOrderBook,
  sortLevels,
} from './orderBooks';

let exchange: TestExchange;
beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await startTestExchange();
  await connectTo(exchange);
  installWebSocket();
});
afterEach(() => exchange.reset());
afterAll(async () => {
  spotPublicStream.close();
  futuresPublicStream.close();
  await exchange.close();
});

const channels = () => Object.keys(exchange.exchange().streams.state().channels);

test('subscribes to an order book only while it is in use, and keeps the last four cached', async () => {
  const books = orderBooks.future;
  const keys = ['0.01', '0.1', '1', '10'].flatMap((step) => [
    orderBookKey('BTCUSDT', step),
    orderBookKey('ETHUSDT', step),
  ]);
  for (const key of keys.slice(0, 6)) {
    const stop = books.subscribe(key, () => {});
    await expect.poll(() => books.get(key)?.asks.length).toBeGreaterThan(10);
    expect(channels()).toContain(`futures market_e_${key.toLowerCase().replace(' ', '_depth_')}`);
    stop();
  }
  await expect.poll(channels).toEqual([]);
  expect(keys.filter((key) => books.get(key))).toEqual(keys.slice(2, 6));
  expect(keys.slice(2, 6).map((key) => books.get(key)?.isLive)).not.toContain(true);
});

test('skips unreadable levels, and reads a missing side as empty', () => {
  const asks = [['65000.5', '1.2', null], [1e-7, 3], ['', '2.5'], ['65001'], null];
  expect(readOrderBook({ asks, bids: [] }).asks).toEqual([
    ['65000.5', '1.2'],
    ['0.0000001', '3'],
  ]);
  expect(readOrderBook({ asks: [], buys: asks }).bids).toHaveLength(2);
  expect(readOrderBook({ asks: null, bids: [['1', '0.00'], ...asks] })).toEqual({
    asks: [],
    bids: readOrderBook({ asks }).asks,
  });
});

test('merges levels at whole price steps, but not at fractional ones', () => {
  const levels = [
    ['101.5', '1'],
    ['104', '2'],
    ['109.9', '3'],
    ['110', '4'],
  ] as const;
  const book = { asks: levels, bids: levels.toReversed() };
  expect(mergeLevels(book, '10')).toEqual({
    asks: [
      ['100', '6'],
      ['110', '4'],
    ],
    bids: [
      ['110', '4'],
      ['100', '6'],
    ],
  });
  expect(mergeLevels(book, '0.1')).toEqual(book);
});

test('returns the best prices as sent, or none if the exchange has merged the levels', () => {
  const [asks, bids] = [[['1.9', '1']], [['1.8', '2']]] as const;
  expect(bestPrices({ asks, bids }, '1', 2)).toEqual({ ask: '1.9', bid: '1.8' });
  const whole = { asks: [['2', '1']], bids: [['1.0', '2']] } as const;
  expect(bestPrices(whole, '1', 2)).toEqual({});
  expect(bestPrices(whole, '0.1', 2)).toEqual({ ask: '2', bid: '1.0' });
  expect(bestPrices(whole, '1', 0)).toEqual({ ask: '2', bid: '1.0' });
});

test('finds the best price of a contract in unsorted levels', () => {
  const level = (price: string) => [price, '1'] as const;
  const asks = ['102', '101.5', '103'].map(level);
  const book = sortLevels({ asks, bids: ['98', '100', '99.5'].map(level) });
  expect(bestPrices(book, '0.1', 1)).toEqual({ ask: '101.5', bid: '100' });
  expect(mergeLevels(book, '1').asks.map(([price]) => price)).toEqual(['101', '102', '103']);
});

test('merges the levels of a contract at a whole step, and keeps the original ones for the best prices', async () => {
  const key = orderBookKey('BTCUSDT', '10');
  const stop = orderBooks.future.subscribe(key, () => {});
  await expect.poll(() => orderBooks.future.get(key)).toBeDefined();
  const { unmerged, asks } = orderBooks.future.get(key) ?? {};
  expect(Number(asks?.[0]?.[0]) % 10).toBe(0);
  const best = unmerged && bestPrices(unmerged, '10', 2);
  expect(Number(best?.ask) - Number(best?.bid)).toBeLessThan(1);
  stop();
});

test.each([
  ['65432.10987', '0.001', '65,432.109'],
  ['65437.9', '10', '65,430'],
  ['0.98', '1', '0'],
  ['7', '0.10', '7.00'],
])('formats the price %s for the price step %s', (price, step, formatted) => {
  expect(formatPriceToStep(price, step)).toBe(formatted);
});

test('adds new trades to the latest hundred, without duplicates after a reconnect', async () => {
  const deals = () => latestDeals.spot.get('BTCUSDT') ?? [];
  const stop = latestDeals.spot.subscribe('BTCUSDT', () => {});
  await expect.poll(() => deals().length).toBe(100);
  const [first] = deals();
  await expect.poll(() => deals()[0]?.id, { timeout: 5000 }).not.toBe(first?.id);
  expect(deals()).toHaveLength(100);
  expect(deals()).toContainEqual(first);

  exchange.exchange().streams.drop();
  const before = deals()[0]?.id ?? 0;
  await expect.poll(() => deals().at(-1)?.id, { timeout: 8000 }).toBeGreaterThan(before);
  const times = deals().map(({ time }) => time);
  expect(times).toEqual(times.toSorted((one, other) => other - one));
  stop();
});
