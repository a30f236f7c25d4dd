import { beforeEach, expect, test, vi } from 'vitest';
import { displayCurrency } from '@/data/assets/display';
import { loadedSymbols } from '@/data/markets';
import { openExchange } from '@/net/http/testing/openExchange';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { chooseTheme, initTheme } from '@/ui-kit/theme';
import type { TickerPayload, WindowSymbol } from '@/windowPage/protocol';
import '@/ui-kit/styles.css';
import { openMarketCard, startFloatingWindow, switchWindow } from './floatingWindow';
import { TickerFeed } from './TickerFeed';
import { windowConfig } from './windowConfig';
import { setOpacity } from './windowSettings';
import { itemOf, pinWindowSymbol } from './windowSymbols';

const BTC = itemOf({ market: 'spot', symbol: 'BTCUSDT' });

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await openExchange();
  initTheme();
  await Promise.all([loadedSymbols('spot'), loadedSymbols('future')]);
});

test('prices move on while no frames are drawn, in the colours and the currency of the moment', async () => {
  vi.stubGlobal('requestAnimationFrame', () => 0);
  const sent: TickerPayload[] = [];
  const feed = new TickerFeed((payloads) => void sent.push(...payloads));
  const gone: WindowSymbol = { ...BTC, symbol: 'GONEUSDT', base: 'GONE' };
  feed.follow([BTC, gone]);
  const prices = () =>
    new Set(sent.filter(({ symbol }) => symbol === 'BTCUSDT').map((one) => one.price));
  await expect.poll(() => prices().size).toBeGreaterThan(3);
  expect(sent.at(-1)).toMatchObject({
    displayName: 'BTC/USDT',
    price: expect.stringMatching(/^[\d,]+\.\d\d$/),
    fiatValue: expect.stringMatching(/^\$[\d,]+\.\d\d$/),
    rose: expect.stringMatching(/^[+-]?\d+\.\d\d%$/),
  });
  expect(sent.filter(({ symbol }) => symbol === 'GONEUSDT')).toEqual([
    expect.objectContaining({ price: '--', fiatValue: '', rose: '--', priceColor: '' }),
  ]);

  const { priceColor } = sent.at(-1) as TickerPayload;
  chooseTheme({ priceStyle: 'redUp' });
  displayCurrency.set({ id: 1, content: 'XXX_?', avatar: '' });
  feed.redraw();
  expect(sent.at(-1)?.priceColor).not.toBe(priceColor);
  // Nobody knows what a coin costs there.
  expect(sent.at(-1)?.fiatValue).toBe('');

  feed.follow([]);
  expect(sent.findLast(({ symbol }) => symbol === 'BTCUSDT')?.price).toBe('--');
  feed.close();
});

test('the window of a phone', async () => {
  const phone = { isAllowed: false, isRunning: false };
  const calls: { method: string; args: Record<string, unknown> }[] = [];
  const methods = () => calls.splice(0).map(({ method }) => method);
  const shell = installFakeShell({
    ShellChannels: {
      answer: () => {},
      async invoke({ channel, method, args }: { channel: string; method: string; args: never }) {
        if (channel !== 'com.raduvaza.overlay_window') throw new Error('no such channel');
        if (method === 'checkPermission') return { value: phone.isAllowed };
        if (method === 'isRunning') return { value: phone.isRunning };
        if (method === 'batchUpdateTickers') return {};
        calls.push({ method, args });
        if (method === 'start') phone.isRunning = true;
        if (method === 'stop') phone.isRunning = false;
        return { value: true };
      },
    },
  });
  const tell = (method: string, args: object = {}) =>
    shell.emit('ShellChannels', 'com.raduvaza.overlay_window', { id: method, method, args });
  const comeBack = async () => {
    for (const isHidden of [true, false]) {
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden);
      document.dispatchEvent(new Event('visibilitychange'));
    }
  };
  const openSymbolDetail = vi.fn(async () => true);
  await startFloatingWindow({ openSymbolDetail, openOverlaySettings: async () => {} });

  // Who lacks the permission finds the window there when he is back with it.
  expect(await switchWindow(true)).toBe(false);
  expect(methods()).toEqual(['requestPermission']);
  expect(windowConfig.get().enabled).toBe(false);
  phone.isAllowed = true;
  await comeBack();
  await expect.poll(() => calls.length).toBe(1);
  expect(calls[0]).toMatchObject({
    method: 'start',
    args: { opacity: 0.2, itemsPerPage: 3, mode: 'normal', addText: '添加' },
  });
  expect(calls[0]?.args.symbols).toHaveLength(6);
  expect(methods()).toEqual(['start']);

  // Each change of the settings reaches it.
  setOpacity(0.7);
  pinWindowSymbol({ market: 'future', symbol: 'ETHUSDT' });
  await expect
    .poll(() => calls)
    .toMatchObject([
      { method: 'updateConfig', args: { opacity: 0.7 } },
      { method: 'updateSymbolList', args: { currentPage: 0, affectedPages: [] } },
    ]);
  calls.length = 0;
  tell('pageChanged', { page: 1 });
  tell('openSymbolDetail', { symbol: 'btcusdt', type: 'spot' });
  await expect.poll(() => windowConfig.get().currentPage).toBe(1);
  expect(openSymbolDetail).toHaveBeenCalledWith({ symbol: 'BTCUSDT', type: 'spot' });

  // Of quick taps the last one counts.
  await Promise.all([false, true, false, true].map(switchWindow));
  expect(phone.isRunning).toBe(true);
  methods();

  // A card takes the window's place, and the window the card's.
  const source = { market: 'spot', symbol: 'BTCUSDT', interval: '15min', price: 'latest' } as const;
  const card = { item: BTC, source, timeLabel: '15m', candles: [] };
  expect(await Promise.all([openMarketCard(card), openMarketCard(card)])).toEqual([true, false]);
  expect(calls.map(({ method }) => method)).toEqual(['stop', 'start']);
  expect(calls[1]?.args).toMatchObject({ marketCard: true, itemsPerPage: 1, symbols: [BTC] });
  methods();
  await switchWindow(true);
  expect(methods()).toEqual(['stop', 'start']);

  // Closed by its own button it returns at the next start; without the permission it doesn't.
  phone.isRunning = false;
  tell('overlayClosed');
  await new Promise((done) => setTimeout(done, 50));
  expect(windowConfig.get().enabled).toBe(true);
  phone.isAllowed = false;
  await comeBack();
  await expect.poll(() => windowConfig.get().enabled).toBe(false);
});
