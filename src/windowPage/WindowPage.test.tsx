/*
 * Runs WindowPage in a real document and plays the app on both sides. `receive` hands it the app's
 * calls, and the stubbed `tembixWindow` records what it sends back. The tests press buttons by
 * their labels, then compare the visible names and the recorded calls.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TickerPayload, WindowStart } from './protocol';
import { WindowPage } from './WindowPage';
import './page.css';

/**
 * Seven symbols at three per page make three pages, the last with a single symbol.
 */
const COINS = ['BTC', 'ETH', 'SOL', 'XRP', 'ADA', 'DOT', 'LTC'];

const startArgs: WindowStart = {
  symbols: COINS.map((base, order) => ({
    symbol: `${base}USDT`,
    type: 'spot',
    base,
    quote: 'USDT',
    order,
    isPinned: false,
  })),
  opacity: 0.2,
  itemsPerPage: 3,
  mode: 'normal',
  addText: 'Add',
  isRightToLeft: false,
  isDark: true,
  riseColor: '#00FF00',
  fallColor: '#FF0000',
  texts: {
    offline: 'No connection',
    settings: 'Settings',
    previous: 'Back',
    next: 'Next',
    one: 'One',
    several: 'Several',
    fold: 'Fold',
    unfold: 'Unfold',
    close: 'Close',
    running: '',
  },
};

const callHost = vi.fn();
const host = document.createElement('div');
/**
 * The text of the name joins the base and the small quote element, as in 'BTC/USDT'.
 */
const names = () => [...host.querySelectorAll('.name')].map((name) => name.textContent);
/**
 * A label that isn't there does nothing here; it shows only in the expectations that follow.
 */
const tap = (label: string) =>
  host.querySelector<HTMLButtonElement>(`[aria-label="${label}"]`)?.click();
/** Calls to the app, without sizes and connection checks. */
const callsToApp = () =>
  callHost.mock.calls
    .map(([method, args]) => `${method} ${args}`)
    .filter((call) => /Changed|open/.test(call));

beforeEach(() => {
  // The interval drives the connection checks and `performance` measures the silence, so both have
  // to move together. Other timers stay real.
  vi.useFakeTimers({ toFake: ['setInterval', 'performance'] });
  vi.stubGlobal('tembixWindow', { call: callHost });
  host.id = 'window';
  document.body.append(host);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  host.remove();
});

// Page 1 begins at symbol 1 * 3 = 3, XRP, so the single view opens on page 3. 'Next' leads to 4,
// ADA, and the way back gives floor(4 / 3) = 1, the page that contains it. Folding and unfolding
// in between leaves the page alone.
test('keeps the current symbol visible when the window shows more or fewer symbols', () => {
  const page = new WindowPage(host);
  page.receive({ method: 'start', args: startArgs });
  tap('Next');
  expect(names()).toEqual(['XRP/USDT', 'ADA/USDT', 'DOT/USDT']);
  tap('One');
  tap('Next');
  expect(names()).toEqual(['ADA/USDT']);
  tap('Fold');
  expect(names()).toEqual([]);
  tap('Unfold');
  tap('Several');
  expect(names()).toEqual(['XRP/USDT', 'ADA/USDT', 'DOT/USDT']);
  expect(callsToApp()).toEqual([
    'pageChanged {"page":1}',
    'pageChanged {"page":3}',
    'modeChanged {"mode":"mini"}',
    'pageChanged {"page":4}',
    'modeChanged {"mode":"edge"}',
    'modeChanged {"mode":"mini"}',
    'pageChanged {"page":1}',
    'modeChanged {"mode":"normal"}',
  ]);
});

// Six symbols at six per page leave one page, so page 1 falls back to 0 and the app is told. From
// a page still at 1, 'One' would aim at symbol 1 * 6 = 6, past the end, and land on the last
// symbol instead of BTC.
test('switches from a list of all symbols to the first symbol, even if the list had several pages before', () => {
  const page = new WindowPage(host);
  page.receive({ method: 'start', args: { ...startArgs, symbols: startArgs.symbols.slice(0, 6) } });
  tap('Next');
  page.receive({ method: 'updateConfig', args: { opacity: 0.2, itemsPerPage: 6, mode: 'normal' } });
  expect(callsToApp().at(-1)).toBe('pageChanged {"page":0}');
  tap('One');
  expect(names()).toEqual(['BTC/USDT']);
});

test('shows that there is no connection if the app stops responding', () => {
  const page = new WindowPage(host);
  page.receive({ method: 'start', args: startArgs });
  const price: TickerPayload = {
    symbol: 'BTCUSDT',
    type: 'spot',
    displayName: 'BTC/USDT',
    price: '83,603.61',
    fiatValue: '',
    rose: '+1.00%',
    priceColor: '#00FF00',
    roseColor: '#00FF00',
  };
  // This batch is also the last sign of life: the silence is counted from here.
  page.receive({ method: 'batchUpdateTickers', args: { data: [price] } });
  expect(host.querySelector('.price')?.textContent).toBe('83,603.61');
  // The checks after 2 and 4 seconds are still below the limit of 6 seconds. The next 4 seconds
  // pass it.
  vi.advanceTimersByTime(4_000);
  expect(host.textContent).not.toContain('No connection');
  vi.advanceTimersByTime(4_000);
  expect(host.textContent).toContain('No connection');
  page.receive({ method: 'updateConnection', args: { isLive: true } });
  expect(host.textContent).not.toContain('No connection');
});
