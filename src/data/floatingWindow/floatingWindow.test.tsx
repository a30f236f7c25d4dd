/*
 * Runs the price feed and the window's open, update and close paths without a real phone. The
 * first test drives a `TickerFeed` directly and collects what it would send. The second replaces
 * the phone with a fake shell channel, which answers from the `phone` object and records commands
 * in `calls`. Its steps build on each other: permission, open window and stored settings carry
 * over, so their order matters.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { displayCurrency } from '@/data/assets/display';
import { loadSymbols } from '@/data/markets';
import { openExchange } from '@/net/http/testing/openExchange';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { initTheme, setTheme } from '@/ui-kit/theme';
import type { TickerPayload, WindowSymbol } from '@/windowPage/protocol';
import '@/ui-kit/styles.css';
import { handleWindowEvents, openMarketCard, setWindowEnabled } from './floatingWindow';
import { TickerFeed } from './TickerFeed';
import { windowConfig } from './windowConfig';
import { setOpacity } from './windowSettings';
import { pinWindowSymbol, toWindowSymbol } from './windowSymbols';

/**
 * Evaluated when the module loads, before `beforeEach` has loaded any symbols, yet the first test
 * expects the name BTC/USDT from it.
 */
const BTC = toWindowSymbol({ market: 'spot', symbol: 'BTCUSDT' });

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await openExchange();
  initTheme();
  await Promise.all([loadSymbols('spot'), loadSymbols('future')]);
});

test('updates prices in the background, in the current colours and currency', async () => {
  // Frame callbacks never run here, so the feed has to send its updates without them.
  vi.stubGlobal('requestAnimationFrame', () => 0);
  const sent: TickerPayload[] = [];
  const feed = new TickerFeed((payloads) => void sent.push(...payloads));
  const unlisted: WindowSymbol = { ...BTC, symbol: 'GONEUSDT', base: 'GONE' };
  feed.follow([BTC, unlisted]);
  // Counts different prices rather than payloads, so repeating the same price doesn't end the wait
  // below.
  const prices = () =>
    new Set(sent.filter(({ symbol }) => symbol === 'BTCUSDT').map((payload) => payload.price));
  await expect.poll(() => prices().size).toBeGreaterThan(3);
  expect(sent.at(-1)).toMatchObject({
    displayName: 'BTC/USDT',
    price: expect.stringMatching(/^[\d,]+\.\d\d$/),
    fiatValue: expect.stringMatching(/^\$[\d,]+\.\d\d$/),
    rose: expect.stringMatching(/^[+-]?\d+\.\d\d%$/),
  });
  // A symbol without a ticker is sent exactly once, as unknown, and isn't repeated with each price
  // update of the other symbol.
  expect(sent.filter(({ symbol }) => symbol === 'GONEUSDT')).toEqual([
    expect.objectContaining({ price: '--', fiatValue: '', rose: '--', priceColor: '' }),
  ]);

  const { priceColor } = sent.at(-1) as TickerPayload;
  setTheme({ priceStyle: 'redUp' });
  displayCurrency.set({ id: 1, content: 'XXX_?', avatar: '' });
  // The checks follow without waiting, so `resendAll` has to send synchronously.
  feed.resendAll();
  expect(sent.at(-1)?.priceColor).not.toBe(priceColor);
  // There is no exchange rate for this currency.
  expect(sent.at(-1)?.fiatValue).toBe('');

  // A symbol that is no longer followed gets a last payload without a price, so the window doesn't
  // keep showing an old one.
  feed.follow([]);
  expect(sent.findLast(({ symbol }) => symbol === 'BTCUSDT')?.price).toBe('--');
  feed.close();
});

test('opens, updates and closes the window on a phone', async () => {
  const phone = { isAllowed: false, isRunning: false };
  const calls: { method: string; args: Record<string, unknown> }[] = [];
  /** Returns the methods that were called since the last time. */
  const takeMethods = () => calls.splice(0).map(({ method }) => method);
  const shell = installFakeShell({
    ShellChannels: {
      answer: () => {},
      async invoke({ channel, method, args }: { channel: string; method: string; args: never }) {
        if (channel !== 'com.raduvaza.overlay_window')
          throw new Error(`Unexpected channel: ${channel}`);
        // Queries are answered before `calls.push`, so `calls` holds only commands.
        if (method === 'checkPermission') return { value: phone.isAllowed };
        if (method === 'isRunning') return { value: phone.isRunning };
        // Prices arrive at unpredictable times and would upset the exact comparisons of `calls`.
        if (method === 'batchUpdateTickers') return {};
        calls.push({ method, args });
        if (method === 'start') phone.isRunning = true;
        if (method === 'stop') phone.isRunning = false;
        // `callWindow` counts only `true` as success, so `start` would otherwise seem to have
        // failed.
        return { value: true };
      },
    },
  });
  const emit = (method: string, args: object = {}) =>
    shell.emit('ShellChannels', 'com.raduvaza.overlay_window', { id: method, method, args });
  // Goes through hidden and then visible, because the permission is checked again only on coming
  // to the foreground.
  const returnToApp = async () => {
    for (const isHidden of [true, false]) {
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden);
      document.dispatchEvent(new Event('visibilitychange'));
    }
  };
  const openSymbolDetail = vi.fn(async () => true);
  await handleWindowEvents({ openSymbolDetail, openOverlaySettings: async () => {} });

  // The window opens once the user returns with the permission.
  expect(await setWindowEnabled(true)).toBe(false);
  expect(takeMethods()).toEqual(['requestPermission']);
  // The setting changes only when the waiting action runs, not when the permission is requested.
  expect(windowConfig.get().enabled).toBe(false);
  phone.isAllowed = true;
  await returnToApp();
  // The check on return isn't awaited by the app, so the call has to be polled for.
  await expect.poll(() => calls.length).toBe(1);
  expect(calls[0]).toMatchObject({
    method: 'start',
    args: { opacity: 0.2, itemsPerPage: 3, mode: 'normal', addText: '添加' },
  });
  expect(calls[0]?.args.symbols).toHaveLength(6);
  expect(takeMethods()).toEqual(['start']);

  // Each change of the settings is sent to the window.
  setOpacity(0.7);
  pinWindowSymbol({ market: 'future', symbol: 'ETHUSDT' });
  await expect
    .poll(() => calls)
    .toMatchObject([
      { method: 'updateConfig', args: { opacity: 0.7 } },
      { method: 'updateSymbolList', args: { currentPage: 0, affectedPages: [] } },
    ]);
  calls.length = 0;
  emit('pageChanged', { page: 1 });
  // The lower-case symbol has to reach the link in upper case.
  emit('openSymbolDetail', { symbol: 'btcusdt', type: 'spot' });
  await expect.poll(() => windowConfig.get().currentPage).toBe(1);
  expect(openSymbolDetail).toHaveBeenCalledWith({ symbol: 'BTCUSDT', type: 'spot' });

  // The last of several quick taps counts.
  await Promise.all([false, true, false, true].map(setWindowEnabled));
  // Each queued task reads the setting when its turn comes, not the value of its own tap, so the
  // final `true` leaves the window running.
  expect(phone.isRunning).toBe(true);
  calls.length = 0;

  // A card replaces the window, and the window replaces the card.
  const source = { market: 'spot', symbol: 'BTCUSDT', interval: '15min', price: 'latest' } as const;
  const card = { item: BTC, source, timeLabel: '15m', candles: [] };
  // The second call returns false at once, as the first is still opening its card.
  expect(await Promise.all([openMarketCard(card), openMarketCard(card)])).toEqual([true, false]);
  expect(calls.map(({ method }) => method)).toEqual(['stop', 'start']);
  expect(calls[1]?.args).toMatchObject({ marketCard: true, itemsPerPage: 1, symbols: [BTC] });
  calls.length = 0;
  await setWindowEnabled(true);
  // The setting was still on while the card was open, so `applyEnabled` has to look at `isCard` to
  // know that the list must open.
  expect(takeMethods()).toEqual(['stop', 'start']);

  // If the user closes the window with its own button, it opens again at the next start, unless the
  // permission is missing.
  phone.isRunning = false;
  emit('overlayClosed');
  // The setting is expected to stay as it is, so polling would succeed before the event was
  // handled.
  await new Promise((done) => setTimeout(done, 50));
  expect(windowConfig.get().enabled).toBe(true);
  phone.isAllowed = false;
  // No window is open now, but the setting alone is enough to make the app check the permission
  // and turn it off.
  await returnToApp();
  await expect.poll(() => windowConfig.get().enabled).toBe(false);
});
