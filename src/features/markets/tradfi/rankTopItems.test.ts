/*
 * Publishes contracts and their tickers, then checks the order that `rankTopItems` returns for
 * each rule. The figures include symbols that must be left out, two equal changes to test the
 * order of ties, and an unknown rule that yields an empty list.
 */
import { beforeEach, expect, test } from 'vitest';
import type { MarketSymbol } from '@/data/markets';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { tickers } from '@/data/markets/tickers/MarketTickers';
import { rankTopItems } from './rankTopItems';

/**
 * Price, change and turnover. In the order of the displayed list, which differs from the exchange's
 * (`ORDER`).
 */
const FIGURES = {
  NEW: ['', '50', '0'],
  TSLA: ['10', '1', '900'],
  AAPL: ['300', '1', '3000'],
  NVDA: ['20', '-2', '4000'],
  NAMELESS: ['1', '99', '9'],
  FRESH: ['5', '--', '8'],
};
/**
 * The index becomes `sort`. AAPL and TSLA have the same change, so AAPL comes first under both
 * `GAINERS` and `LOSERS`. FRESH is absent and gets -1, but its change of "--" excludes it anyway.
 */
const ORDER = ['AAPL', 'TSLA', 'NVDA', 'NEW', 'NAMELESS'];

beforeEach(() => {
  const contracts = Object.keys(FIGURES).map((symbol) => ({ symbol, multiplier: '0.1' }));
  publishSymbols('future', contracts as MarketSymbol<'future'>[], ['USDT']);
  for (const [symbol, [close = '', rose = '', amount = '']] of Object.entries(FIGURES)) {
    tickers.future.short.set(symbol, { close, rose, amount, high: '', low: '' });
  }
});

// `VOLUME` divides turnover by price: NVDA 4000 / 20 = 200, TSLA 900 / 10 = 90, AAPL 3000 / 300 =
// 10.
test.each([
  ['GAINERS', ['AAPL', 'TSLA', 'NVDA']],
  ['LOSERS', ['NVDA', 'AAPL', 'TSLA']],
  ['TURNOVER', ['NVDA', 'AAPL', 'TSLA']],
  ['VOLUME', ['NVDA', 'TSLA', 'AAPL']],
  ['HOTTEST', []],
])('ranks symbols by the rule %s', (rule, expected) => {
  const items = Object.keys(FIGURES).map((symbol) => ({
    market: 'future' as const,
    symbol,
    displayName: symbol === 'NAMELESS' ? ' ' : symbol,
    badge: '',
    sort: ORDER.indexOf(symbol),
  }));
  expect(rankTopItems(items, rule).map(({ symbol }) => symbol)).toEqual(expected);
});
