/*
 * Tests what the chart page is given: throttled candles, saved layouts and drawings, and a
 * language code. The candle test runs on fake timers. The storage tests create a second
 * `SavedCharts` to see what was really stored, because an instance also keeps charts in memory.
 * They share the key-value store, which is reset before each test, and switch `chartAutoSave`
 * midway to change between storing and only remembering.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DEFAULT_CHART_LAYOUT, readLayout } from '@/chartPage/ChartLayout';
import type { LiveBar } from '@/chartPage/protocol';
import { kvStore, resetKvStore } from '@/platform/storage';
import { throttleBars } from './followBars';
import { chartAutoSave, chartStorageName, SavedCharts } from './savedCharts';
import { toChartLanguage } from './toChartTexts';

beforeEach(() => resetKvStore());
afterEach(() => vi.useRealTimers());

test('sends prices at most ten times per second, and always the last one of each candle', () => {
  vi.useFakeTimers();
  const sentBars: LiveBar[] = [];
  const { stop, onCandle } = throttleBars((bar) => sentBars.push(bar));
  const push = (time: number, close: string, isFirst = false) =>
    onCandle({ time, close, open: '1', high: '9', low: '0.1', volume: '0.12' }, isFirst);
  const closes = () => sentBars.map(({ close }) => close);
  // Goes out at once because no timer is running. The next four calls fall into the pause that it
  // starts.
  push(0, '1', true);
  push(0, '2');
  push(0, '3', true);
  push(60_000, '4');
  push(60_000, '5');
  expect(closes()).toEqual(['1']);
  // The pause keeps one bar per candle time: `3` replaces `2` and `5` replaces `4`, so two bars
  // are sent, not four.
  vi.advanceTimersByTime(100);
  expect(closes()).toEqual(['1', '3', '5']);
  expect(sentBars[1]).toMatchObject({ isFirst: true, volume: 0.12 });
  push(60_000, '6');
  expect(closes()).toHaveLength(3);
  vi.advanceTimersByTime(100);
  expect(closes().at(-1)).toBe('6');
  // Long enough for a timer to find nothing pending and end the pause, so `7` is sent immediately.
  // `8` waits for a timer that `stop` cancels.
  vi.advanceTimersByTime(1000);
  push(60_000, '7');
  push(60_000, '8');
  stop();
  vi.advanceTimersByTime(1000);
  expect(closes().at(-1)).toBe('7');
});

const chart = { layout: { ...DEFAULT_CHART_LAYOUT, type: 4 }, drawings: [] };
const NOTHING = { layout: null, drawings: null };

test('saves charts separately for each account and symbol', () => {
  const name = chartStorageName('1001', 'btc/usdt');
  new SavedCharts().save(name, chart);
  expect(kvStore().get('tradingview_layout_1001_BTC_USDT_1')).toContain('"type":4');
  const later = new SavedCharts();
  expect(later.read(name)).toEqual(chart);
  expect(later.read(chartStorageName('1002', 'btc/usdt'))).toEqual(NOTHING);
  expect(later.read(chartStorageName('1001', 'ETHUSDT'))).toEqual(NOTHING);
  later.forget(name);
  expect(kvStore().keys()).toEqual([]);
});

test('still loads saved charts when saving is turned off, until the user changes them', () => {
  const name = chartStorageName('1001', 'BTCUSDT');
  new SavedCharts().save(name, chart);
  chartAutoSave.set(false);
  const savedCharts = new SavedCharts();
  expect(savedCharts.read(name)).toEqual(chart);
  const newer = { ...chart, layout: { ...DEFAULT_CHART_LAYOUT, type: 2 } };
  // From here the copy in memory wins for this instance, while the store still has the older
  // chart.
  savedCharts.save(name, newer);
  expect(savedCharts.read(name)).toEqual(newer);
  expect(new SavedCharts().read(name)).toEqual(chart);
});

test("keeps charts only in memory if the user isn't signed in or saving is turned off", () => {
  const savedCharts = new SavedCharts();
  const [signedOut, user] = [
    chartStorageName(null, 'BTCUSDT'),
    chartStorageName('1001', 'BTCUSDT'),
  ];
  savedCharts.save(signedOut, chart);
  chartAutoSave.set(false);
  savedCharts.save(user, chart);
  expect([savedCharts.read(signedOut), savedCharts.read(user)]).toEqual([chart, chart]);
  expect(new SavedCharts().read(user)).toEqual(NOTHING);
  // `saveAll` checks the setting again for each chart. It now writes the user's chart, but skips
  // the one whose name has no user ID.
  chartAutoSave.set(true);
  savedCharts.saveAll();
  expect([signedOut, user].map((name) => new SavedCharts().read(name))).toEqual([NOTHING, chart]);
});

test('ignores only the broken parts of a saved chart', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await resetKvStore({ tradingview_layout_1_X_1: '{"type":', tradingview_drawings_1_X_1: '[]' });
  expect(new SavedCharts().read(chartStorageName('1', 'x'))).toEqual({
    layout: null,
    drawings: [],
  });
  const ma = { values: [1e9], colours: ['red'] };
  expect(readLayout({ type: 'x', main: ['ma'], studies: { ma } })).toEqual({
    ...DEFAULT_CHART_LAYOUT,
    main: ['ma'],
  });
  expect(readLayout('what')).toEqual(DEFAULT_CHART_LAYOUT);
});

// For Chinese the region decides, not the script: `HK` gives `zh_TW`. Dutch isn't in the list of
// known languages and becomes English.
test.each([
  ['zh-Hans-CN', 'zh'],
  ['zh-Hant-HK', 'zh_TW'],
  ['km-KH', 'km'],
  ['fa-IR', 'fa'],
  ['nl-NL', 'en'],
])('sends the language %s to the chart page as %s', (tag, language) => {
  expect(toChartLanguage(tag)).toBe(language);
});
