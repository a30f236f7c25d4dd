/*
 * Checks how candles are merged, swapped between symbols and intervals, and turned into dates,
 * countdowns and rates. Candles are built from minute numbers by `candlesAt` and read back through
 * `minutesOf`, so input and expectation are compared as short lists. The store tests start from
 * `storeWith`, which selects a request before merging its candles and records what the store
 * reports through its two callbacks. The last tests call pure functions with fixed times and
 * prices.
 */
import { describe, expect, test, vi } from 'vitest';
import { HOUR, MINUTE } from '@/lib/dates';
import { randomCandles } from '../testing/randomCandles';
import { testRequest } from '../testing/testChart';
import { type CandleModel, candleChangeRate, candleRangeRate } from './CandleModel';
import { CandleSeries } from './CandleSeries';
import { CandleStore, type CandleUpdate } from './CandleStore';
import { buildKlineIntervalOptions, nextMonthSameTime } from './klineIntervals';
import { candleTimeText, closeTimeOf, formatBarCountdown } from './TimeBar';

/** Returns candles that opened in these minutes. The price tells old candles from new ones. */
const candlesAt = (minutes: readonly number[], price = '1'): CandleModel[] =>
  minutes.map((minute) => ({
    time: minute * MINUTE,
    open: price,
    high: price,
    low: price,
    close: price,
    volume: price,
  }));

const minutesOf = ({ models }: CandleSeries) => models.map(({ time }) => time / MINUTE);

describe('merging candles', () => {
  // Columns after the name: minutes loaded, minutes added, the index `merge` returns, the minutes
  // afterwards, and how many closes have the new price. For the overlapping page, 1, 2, 3 plus 2,
  // 1, 0 gives 0 to 3 with three new prices, because 1 and 2 are replaced. Added candles may come
  // newest first. A page that falls between loaded candles changes nothing, so `merge` returns
  // null.
  test.each([
    ['the first candles', [], [3, 2], 0, [2, 3], 2],
    ['a new price of the newest candle', [1, 2, 3], [3], 2, [1, 2, 3], 1],
    ['a new candle with the last price of the one before', [1, 2, 3], [4, 3], 2, [1, 2, 3, 4], 2],
    ['an older page', [3, 4], [2, 1], 0, [1, 2, 3, 4], 2],
    ['an older page that overlaps', [1, 2, 3], [2, 1, 0], 0, [0, 1, 2, 3], 3],
    ['a page within the loaded candles', [1, 3, 5], [4, 2], null, [1, 3, 5], 0],
    ['an empty page', [1], [], null, [1], 0],
  ])('merges %s', (_, loaded, added, from, expected, newCount) => {
    const series = new CandleSeries();
    series.merge(candlesAt(loaded));
    expect(series.merge(candlesAt(added, '2'))).toBe(from);
    expect(minutesOf(series)).toEqual(expected);
    expect(
      [...series.close.subarray(0, series.length)].filter((price) => price === 2),
    ).toHaveLength(newCount);
  });

  test('has room for any number of candles', () => {
    const series = new CandleSeries();
    const candles = randomCandles({ count: 3000 });
    for (const candle of candles) series.merge([candle]);
    expect(series.models).toEqual(candles);
    expect(series.close[2999]).toBe(Number(candles[2999]?.close));
  });
});

describe('candles of several symbols and intervals', () => {
  const minuteRequest = testRequest('1m');
  const hourRequest = testRequest('1H');

  function storeWith(...minutes: number[]) {
    const changes: CandleUpdate[] = [];
    const states: string[] = [];
    const store = new CandleStore(
      (change) => changes.push(change),
      ({ state }) => states.push(state),
    );
    store.switchTo(minuteRequest);
    store.merge(minuteRequest, candlesAt(minutes));
    return { store, changes, states };
  }

  test('keeps showing the previous interval until candles of the new one arrive', () => {
    const { store } = storeWith(1, 2, 3);
    store.switchTo(hourRequest);
    expect(store.request).toMatchObject({ timeBar: hourRequest.timeBar, state: 'initLoading' });
    expect(store.displayed.request.timeBar.key).toBe('1m');
    // Minute 60 is the open time of an hourly candle. Its arrival is what moves `displayed` over
    // to the new interval.
    store.merge(hourRequest, candlesAt([60]));
    expect(store.displayed.request).toMatchObject({ timeBar: hourRequest.timeBar, state: 'none' });
    // With `reuse`, the minute candles come back without another merge, and the result `true`
    // reports that.
    expect(store.switchTo(minuteRequest, { reuse: true })).toBe(true);
    expect(minutesOf(store.displayed.series)).toEqual([1, 2, 3]);
  });

  test('shows no candles of the previous symbol, even if they arrive late', () => {
    const { changes, store } = storeWith(1, 2, 3);
    store.switchTo(testRequest('1m', 'ETHUSDT'));
    expect(store.displayed.series.length).toBe(0);
    // Counted after the switch, so that changes reported by the switch itself don't matter.
    const changeCount = changes.length;
    store.merge(minuteRequest, candlesAt([4]));
    expect(changes).toHaveLength(changeCount);
  });

  test('drops the old candles when the new page leaves a gap that would never be filled', async () => {
    const { store } = storeWith(1, 2, 3);
    await store.loadOlderIfNeeded('loadMore', async () => []);
    store.merge(minuteRequest, candlesAt([4, 5]));
    expect(minutesOf(store.displayed.series)).toEqual([1, 2, 3, 4, 5]);
    // Minutes 6 to 89 are missing between 5 and 90, so the old candles go. The page before, 4 and
    // 5, followed directly on 3 and was appended.
    store.merge(minuteRequest, candlesAt([90, 91]));
    expect(minutesOf(store.displayed.series)).toEqual([90, 91]);
    // No touch starts after the empty response above, yet this request is sent: the block it left
    // doesn't outlive the dropped candles.
    await store.loadOlderIfNeeded('loadMore', async () => candlesAt([89]));
    expect(minutesOf(store.displayed.series)).toEqual([89, 90, 91]);
  });

  test('sends only one request for older candles at a time, and stops when there are none', async () => {
    const { store, states } = storeWith(10, 11);
    const responses = [candlesAt([8, 9]), candlesAt([8])];
    const load = vi.fn(async () => responses.shift() ?? []);
    // Not awaited, so that the next request and a live candle arrive while this one is still under
    // way.
    const first = store.loadOlderIfNeeded('loadMore', load);
    void store.loadOlderIfNeeded('loadingMore', load);
    store.merge(minuteRequest, candlesAt([12]));
    expect(store.request.state).toBe('loadingMore');
    await first;
    expect(minutesOf(store.displayed.series)).toEqual([8, 9, 10, 11, 12]);
    // The second response has just 8, which is already the oldest candle. Nothing older came, so
    // the call after it sends no request.
    await store.loadOlderIfNeeded('loadMore', load);
    await store.loadOlderIfNeeded('loadMore', load);
    expect(load).toHaveBeenCalledTimes(2);
    expect(states.at(-1)).toBe('none');
  });

  test('requests older candles only once per touch after an empty response', async () => {
    const { store } = storeWith(10, 11);
    const responses = [[], candlesAt([9]), candlesAt([9, 10])];
    const load = vi.fn(async () => responses.shift() ?? []);
    const move = () => store.loadOlderIfNeeded('loadMore', load);
    // Expected totals after each touch. The empty response stops the first touch after one
    // request. The second touch gets 9, then a page with nothing older than 9, which ends loading
    // for the third touch too.
    for (const calls of [1, 3, 3]) {
      store.startTouch();
      for (let moves = 0; moves < 3; moves += 1) await move();
      expect(load).toHaveBeenCalledTimes(calls);
    }
  });

  test('shows live candles after a gap, and closes the gap with the next page of history', () => {
    const { store } = storeWith(1, 2, 3);
    store.merge(minuteRequest, candlesAt([7]));
    store.merge(minuteRequest, candlesAt([8]));
    expect(minutesOf(store.displayed.series)).toEqual([1, 2, 3, 7, 8]);
    store.merge(minuteRequest, candlesAt([0, 1]));
    // Reaches from the loaded 1 up to the live 7, so both sides of the gap are joined.
    store.merge(minuteRequest, candlesAt([2, 3, 4, 5, 6, 7]));
    expect(minutesOf(store.displayed.series)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8]);
    store.merge(minuteRequest, candlesAt([90]));
    // This page touches 90 but not 8, so the candles up to 8 are dropped and the live one stays.
    store.merge(minuteRequest, candlesAt([88, 89]));
    expect(minutesOf(store.displayed.series)).toEqual([88, 89, 90]);
  });

  test('requests older candles again after a failure, but not on every move of the finger', async () => {
    const { store } = storeWith(10);
    // The clock stands still, so the three attempts below happen at the same moment. The failing
    // load must not make `loadOlderIfNeeded` reject either, or the awaited loop would throw.
    const clock = vi.spyOn(performance, 'now').mockReturnValue(0);
    const fail = vi.fn(() => Promise.reject(new Error('no network')));
    for (const state of ['loadMore', 'loadingMore', 'loadingMore'] as const)
      await store.loadOlderIfNeeded(state, fail);
    expect(fail).toHaveBeenCalledOnce();
    expect(store.request.state).toBe('none');
    clock.mockReturnValue(5000);
    await store.loadOlderIfNeeded('loadMore', async () => candlesAt([9]));
    expect(minutesOf(store.displayed.series)).toEqual([9, 10]);
    clock.mockRestore();
  });
});

test('calculates when each interval ends, and formats its dates in UTC', () => {
  const bars = new Map(buildKlineIntervalOptions().map((bar) => [bar.key, bar]));
  expect([...bars.keys()].join()).toBe('Time,1m,3m,5m,15m,30m,1H,2H,4H,6H,12H,1D,1W,1M');
  // The week is at position 12 of the rows, and positions from 12 on are shifted by two: 14.
  expect(bars.get('1W')).toMatchObject({ bar: '1week', sortOrder: 14, multiplier: 7 });
  const month = bars.get('1M');
  if (!month) throw new Error('The monthly interval is missing');
  expect(closeTimeOf(Date.UTC(2023, 11, 15, 8), month)).toBe(Date.UTC(2024, 0, 15, 8));
  // 31 January plus a month is 31 February. In 2024 February has 29 days, so the date runs over by
  // two, to 2 March.
  expect(nextMonthSameTime(Date.UTC(2024, 0, 31))).toBe(Date.UTC(2024, 2, 2));
  // Candles of a day or longer have dates in UTC, regardless of the user's time zone.
  expect(candleTimeText(Date.UTC(2024, 2, 5), month)).toBe('2024/03/05');
  // The last millisecond of 5 March in UTC. Local dates would already show 6 March east of
  // Greenwich.
  expect(candleTimeText(Date.UTC(2024, 2, 6) - 1, month)).toBe('2024/03/05');
  // Built from local parts, because shorter intervals are formatted in local time. The 9 seconds
  // are dropped at one minute or longer.
  const afternoon = new Date(2024, 2, 5, 14, 7, 9).getTime();
  expect(candleTimeText(afternoon, testRequest('1m').timeBar)).toBe('03/05 14:07');
});

test.each([
  [59_900, '0:00:59'],
  [86_399_000, '23:59:59'],
  [25 * HOUR, '1D 1H'],
  [-1, null],
])('with %i ms left until a candle closes, shows %s', (left, expected) => {
  expect(formatBarCountdown(left, 0)).toBe(expected);
});

test('calculates changes exactly, and returns zero if the base price is zero', () => {
  const candle = { time: 0, open: '100', high: '104', low: '99', close: '101.5', volume: '1' };
  expect(candleChangeRate(candle).toString()).toBe('0.015');
  // The range is divided by the close of the second candle: (104 - 99) / 200 = 0.025.
  expect(candleRangeRate(candle, { ...candle, close: '200' }).toString()).toBe('0.025');
  expect(candleChangeRate({ ...candle, open: '0' }).toString()).toBe('0');
  expect(candleRangeRate(candle, { ...candle, close: '0' }).toString()).toBe('0');
});
