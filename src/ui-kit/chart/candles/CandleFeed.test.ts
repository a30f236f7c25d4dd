/*
 * Runs the candle feed against a local test exchange, and checks that the chart ends up with an
 * unbroken series after lost connections, clock jumps, failed loads and interval switches. Each
 * test gets an empty chart, while the exchange and the public stream are shared by the whole run.
 * Tests start a feed, disturb the exchange or its clock, wait until the newest candle is current,
 * and then compare the chart with a fresh download. The last test replaces the exchange with a
 * hand-written data source to control the order of events.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { type CandleSource, fetchCandles, followCandles, preloadCandles } from '@/data/markets';
import { HOUR, MINUTE } from '@/lib/dates';
import { connectTo } from '@/net/http/testing/connectTo';
import { spotPublicStream } from '@/net/streams';
import { installWebSocket } from '@/net/streams/testing/installWebSocket';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import type { ChartController } from '../ChartController';
import { testChart, testRequest } from '../testing/testChart';
import { CandleFeed, type CandleListener, type CandlePageRequest } from './CandleFeed';

/** How far the exchange's clock is ahead of the real time, in milliseconds. */
let clockOffset = 0;
let exchange: TestExchange;
let chart: ChartController;
let feed: CandleFeed | undefined;
const onFailureChange = vi.fn();

beforeAll(async () => {
  // Reads `clockOffset` on every call, so a test moves the exchange's time just by assigning to
  // it.
  exchange = await startTestExchange({ now: () => Date.now() + clockOffset });
  await connectTo(exchange);
  installWebSocket();
});
beforeEach(() => {
  for (const level of ['debug', 'warn', 'error'] as const)
    vi.spyOn(console, level).mockImplementation(() => {});
  chart = testChart([]);
  onFailureChange.mockClear();
});
afterEach(() => {
  feed?.close();
  clockOffset = 0;
  exchange.reset();
});
afterAll(async () => {
  spotPublicStream.close();
  await exchange.close();
});

const sourceOf = (interval: string): CandleSource => ({
  market: 'spot',
  symbol: 'BTCUSDT',
  interval,
  price: 'latest',
});

function show(key = '1m') {
  // The chart outlives the feed, so its cached candles are still there for the next one. After
  // `afterEach`, this closes the same feed a second time.
  feed?.close();
  const request = { ...testRequest(key), limit: 300 };
  const source = sourceOf(request.timeBar.bar);
  const dataSource = {
    fetch: (page: CandlePageRequest) => fetchCandles(source, page),
    follow: (onCandle: CandleListener) => followCandles(source, onCandle),
  };
  feed = new CandleFeed(chart, { dataSource, request, onFailureChange });
}

const candles = () => chart.candles.displayed.series.models;
/**
 * With the exchange at 12:05:30, the newest candle must have opened after 12:04:30: the one of
 * 12:05 passes, the one of 12:04 doesn't.
 */
const expectUpToDate = () =>
  expect
    .poll(() => (candles().at(-1)?.time ?? 0) > Date.now() + clockOffset - MINUTE, {
      timeout: 8000,
    })
    .toBe(true);

/** Expects every closed candle exactly once, with the values that the exchange has now. */
async function expectNoGaps() {
  const expected = (await fetchCandles(sourceOf('1min'), { limit: 1000 })).reverse();
  // The newest candle can still change between the download and the comparison, so it is left out.
  const finished = candles().slice(0, -1);
  const from = expected.findIndex(({ time }) => time === finished[0]?.time);
  // Without a minimum, a chart that had lost most of its candles would still match.
  expect(finished.length).toBeGreaterThan(250);
  expect(finished).toEqual(expected.slice(from, from + finished.length));
}

test('uses preloaded candles once, and sends its own request if they were for another interval', async () => {
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  preloadCandles(sourceOf('1min'), 300);
  show();
  await expectUpToDate();
  expect(fetchSpy).toHaveBeenCalledTimes(1);
  preloadCandles(sourceOf('15min'), 300);
  show('5m');
  // One request for each of the two preloads, and one by the 5-minute feed, which can't use the
  // 15-minute candles.
  await expect.poll(() => fetchSpy.mock.calls.length).toBe(3);
  fetchSpy.mockRestore();
});

describe('joining history and live candles', () => {
  // An hour misses 60 candles, which a page of 300 bridges. A day misses 1440, so the page can't
  // reach back and the chart drops its earlier candles.
  test.each([
    ['after the connection was lost for three minutes', 3 * MINUTE, true],
    ['after an hour in the background', HOUR, false],
    ['after a day in the background', 24 * HOUR, false],
  ])(
    'leaves no gap %s',
    async (_, duration, losesConnection) => {
      show();
      await expectUpToDate();
      const channels = () => Object.keys(exchange.exchange().streams.state().channels);
      // The exchange must know the subscription before it is interrupted.
      await expect.poll(channels, { timeout: 5000 }).toHaveLength(1);
      clockOffset = duration;
      if (losesConnection) exchange.exchange().streams.drop();
      await expectUpToDate();
      await expectNoGaps();
    },
    20_000,
  );

  test("leaves no gap when the exchange can't be reached at first", async () => {
    exchange.exchange().conditions.online = false;
    show();
    await expect.poll(() => onFailureChange.mock.lastCall).toEqual([true]);
    exchange.exchange().conditions.online = true;
    await expectUpToDate();
    // Live candles alone can make the chart look current, so wait for the automatic retry to load
    // the history before looking for gaps.
    await expect.poll(() => onFailureChange.mock.lastCall, { timeout: 8000 }).toEqual([false]);
    await expectNoGaps();
  }, 20_000);

  test("continues with live candles while the history can't be loaded, and hides a stale price", async () => {
    const { conditions } = exchange.exchange();
    show();
    await expectUpToDate();
    feed?.close();
    const lastLoaded = candles().at(-1)?.time;
    clockOffset = HOUR;
    const response = { code: '500', msg: 'Out of order', data: null, html: null };
    const path = '/v1/spot/market/kline';
    // Enough failures to outlast the automatic retries until the test clears them.
    conditions.forcedResponses.push({ path, times: 99, status: 500, ...response });
    show();
    await expect.poll(() => onFailureChange.mock.lastCall).toEqual([true]);
    await expectUpToDate();
    expect(chart.newestPrice).toBe(candles().at(-1)?.close);
    // The candles from before the gap stay until a page of history arrives.
    expect(candles().some(({ time }) => time === lastLoaded)).toBe(true);
    conditions.forcedResponses.length = 0;
    feed?.retry();
    await expect.poll(() => onFailureChange.mock.lastCall).toEqual([false]);
    await expectNoGaps();

    exchange.exchange().streams.drop();
    conditions.online = false;
    // A new feed hasn't received any candle, so its first failed load already counts as too long a
    // silence.
    show();
    await expect.poll(() => chart.newestPrice).toBeNull();
  }, 20_000);
});

test('never mixes the candles of two intervals when the user switches during a load', async () => {
  exchange.exchange().conditions.latency = 300;
  show('1m');
  show('1H');
  await expect.poll(() => candles().length).toBe(300);
  show('1m');
  // The 1-minute load was aborted and left nothing in the cache, so the hourly candles stay
  // displayed meanwhile.
  expect(candles()).toHaveLength(300);
  show('1H');
  await vi.waitFor(() => expect(chart.candles.request.state).toBe('none'));
  // The first candle has no predecessor and counts as one hour, so that only real distances can
  // fail the test.
  const steps = candles().map(
    ({ time }, index, all) => time - (all[index - 1]?.time ?? time - HOUR),
  );
  expect(new Set(steps)).toEqual(new Set([HOUR]));
});

test('joins older candles to the oldest loaded one', async () => {
  show();
  await expectUpToDate();
  await chart.candles.loadOlderIfNeeded('loadMore', chart.loadOlder);
  expect(candles().length).toBeGreaterThanOrEqual(600);
  await expectNoGaps();
});

test('loads the empty history of a new coin only once more, however many live candles have arrived', async () => {
  const request = testRequest('1m');
  const live = [1, 1, 2].map((minute) => {
    const price = '1';
    const time = minute * MINUTE;
    return { time, open: price, high: price, low: price, close: price, volume: price };
  });
  const fetch = vi.fn(async () => []);
  const follow = (onCandle: CandleListener) => {
    // The feed starts to load right after it has subscribed.
    queueMicrotask(() => live.forEach((candle, index) => void onCandle(candle, index === 0)));
    return () => {};
  };
  feed = new CandleFeed(chart, {
    dataSource: { fetch, follow },
    request,
    onFailureChange,
  });
  await expect.poll(() => candles().map(({ time }) => time)).toEqual([MINUTE, 2 * MINUTE]);
  // The second request comes from the first live candle, which finds the chart empty. That candle
  // is then merged without another check, so the other two follow without a gap.
  expect(fetch).toHaveBeenCalledTimes(2);
});
