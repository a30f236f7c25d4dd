import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { startMarkets, useTicker } from '@/data/markets';
import { Decimal } from '@/lib/decimal';
import { openExchange } from '@/net/http/testing/openExchange';
import { writeStored } from '@/platform/storage';
import { currencyCode, currencySign, displayCurrency, useFiatValue } from '.';

const yuan = { id: 1, content: 'CNY_¥', avatar: '' };

/**
 * Does nothing by default, because the cleanup also runs after tests that never start the markets.
 */
let stop = () => {};
beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await openExchange();
});
afterEach(() => {
  stop();
  stop = () => {};
});

test('splits a currency into code and symbol, and uses the dollar if the stored one is invalid', () => {
  const read = (content: string) => {
    const currency = { ...yuan, content };
    return [currencyCode(currency), currencySign(currency)];
  };
  expect(read('CNY_¥')).toEqual(['CNY', '¥']);
  // Without an underscore, `lastIndexOf` gives -1 and the sign is cut from position 0, so code and
  // sign are both the whole text.
  expect(read('CNY')).toEqual(['CNY', 'CNY']);
  displayCurrency.set(yuan);
  expect(displayCurrency.get()).toEqual(yuan);
  writeStored('currency', '{"id":"x"}');
  expect(displayCurrency.get().content).toBe('USD_$');
});

test('shows a value once the exchange rate is known, in the selected currency', async () => {
  const { result } = await renderHook(() => [
    useFiatValue('1000.009', 'USDT', 2),
    useFiatValue('0.1', 'USDT', 8),
    useFiatValue('0.000123456', 'USDT'),
    useFiatValue('', 'USDT'),
    useFiatValue('1', 'NOCOIN'),
  ]);
  // Even dollar coins need an exchange rate, so nothing has a value yet.
  expect(new Set(result.current)).toEqual(new Set(['--']));
  stop = startMarkets();
  await expect
    .poll(() => result.current)
    .toEqual(['$1,000.00', '$0.10000000', '$0.0001234', '--', '--']);
  // 1000.009 × 7.24 is 7240.06516, of which two decimals are kept.
  displayCurrency.set(yuan);
  await expect.poll(() => result.current.slice(0, 2)).toEqual(['¥7,240.06', '¥0.72400000']);
});

test('converts other coins by their current price', async () => {
  stop = startMarkets();
  displayCurrency.set(yuan);
  const { result } = await renderHook(() => ({
    worth: useFiatValue('0.5', 'BTC', 8),
    price: useTicker('spot', 'BTCUSDT', (ticker) => ticker?.close),
  }));
  await expect.poll(() => result.current.worth).toMatch(/^¥/);
  // Both are taken from one result, since the price may move between two reads.
  const { worth, price } = result.current;
  const value = new Decimal(price ?? 0).times('0.5').times('7.24');
  expect(worth.replaceAll(',', '')).toBe(`¥${value.toFixed(2)}`);
});
