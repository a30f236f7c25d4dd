import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { fetchMiniCharts, MiniCharts } from './miniCharts';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
  await connectTo(exchange);
});
afterAll(() => exchange.close());

test('loads the charts of rows that appear together in one request, and repeats it until it succeeds', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const path = '/v1/future/market/kline/batch';
  const refusal = { path, times: 1, status: 200, code: '1', msg: '', data: null, html: null };
  exchange.exchange().conditions.forcedResponses = [refusal];
  const fetchSpy = vi.spyOn(globalThis, 'fetch');

  const charts = new MiniCharts('future');
  const symbols = ['BTCUSDT', 'ETHUSDT', 'UNKNOWN'];
  const stops = symbols.map((symbol) => charts.store.subscribe(symbol, () => {}));
  await expect.poll(() => charts.store.get('ETHUSDT'), { timeout: 4000 }).toHaveLength(24);
  expect(charts.store.get('BTCUSDT')?.[0]).toMatch(/^\d+\.\d\d$/);
  expect(charts.store.get('UNKNOWN')).toBeUndefined();
  expect(
    fetchSpy.mock.calls.map(([url]) => new URL(String(url)).searchParams.get('symbols')),
  ).toEqual(Array(2).fill('e_btcusdt,e_ethusdt,e_unknown'));

  for (const stop of stops) stop();
  charts.store.subscribe('ETHUSDT', () => {});
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(fetchSpy).toHaveBeenCalledTimes(2);

  // Charts that have just been loaded aren't reloaded. Later, only the displayed ones are.
  charts.reload();
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 11_000 });
  onTestFinished(() => void vi.useRealTimers());
  charts.reload();
  await expect.poll(() => fetchSpy.mock.calls.length).toBe(3);
  expect(new URL(String(fetchSpy.mock.calls[2]?.[0])).searchParams.get('symbols')).toBe(
    'e_ethusdt',
  );
});

test('skips invalid charts and values, and keeps the others', async () => {
  const path = '/v1/spot/market/kline/batch';
  const data = { btcusdt: null, ethusdt: { data: [{ close: 5 }, 7, { close: '6.10' }] } };
  exchange.exchange().conditions.forcedResponses = [
    { path, times: 1, status: 200, code: '0', msg: '', data, html: null },
  ];
  const charts = await fetchMiniCharts('spot', ['BTCUSDT', 'ETHUSDT']);
  expect([...charts]).toEqual([
    ['BTCUSDT', []],
    ['ETHUSDT', ['5', '6.10']],
  ]);
});
