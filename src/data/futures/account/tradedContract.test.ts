import { beforeEach, expect, test } from 'vitest';
import type { MarketSymbol } from '@/data/markets';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { initKvStore } from '@/platform/storage';
import {
  currentFuturesSymbol,
  onFuturesSymbolChange,
  selectFuturesQuote,
  selectFuturesSymbol,
} from './tradedContract';

const publishContracts = (...symbols: string[]) =>
  publishSymbols(
    'future',
    symbols.map((symbol) => ({ symbol, quote: symbol.slice(-4) }) as MarketSymbol<'future'>),
    ['USDT', 'USDC'],
  );

let changes = 0;
onFuturesSymbolChange(() => {
  changes += 1;
});

beforeEach(async () => {
  await initKvStore();
  publishContracts('BTCUSDT', 'ETHUSDT', 'SOLUSDC', 'ETHUSDC');
  selectFuturesSymbol('BTCUSDT');
  changes = 0;
});

test('returns to the last contract of each quote coin', () => {
  selectFuturesSymbol('ETHUSDT');
  selectFuturesQuote('USDC');
  expect(currentFuturesSymbol()).toBe('SOLUSDC');
  selectFuturesSymbol('ETHUSDC');
  selectFuturesQuote('USDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
  selectFuturesQuote('USDC');
  expect(currentFuturesSymbol()).toBe('ETHUSDC');
  expect(changes).toBe(5);
});

test('replaces a contract that is no longer listed, and returns to it when it is listed again', () => {
  selectFuturesSymbol('ETHUSDT');
  publishContracts('BTCUSDT');
  expect(currentFuturesSymbol()).toBe('BTCUSDT');
  publishContracts('BTCUSDT', 'ETHUSDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
  expect(changes).toBe(3);
  selectFuturesSymbol('ETHUSDT');
  expect(changes).toBe(3);
  publishContracts('BTCUSDT');
  selectFuturesSymbol('BTCUSDT');
  publishContracts('BTCUSDT', 'ETHUSDT');
  expect(currentFuturesSymbol()).toBe('BTCUSDT');
});

test('switches to an unknown contract as soon as it is listed, unless another one was chosen meanwhile', () => {
  selectFuturesSymbol('ETHUSDT');
  selectFuturesSymbol('NEWUSDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
  publishContracts('BTCUSDT', 'ETHUSDT', 'NEWUSDT');
  expect(currentFuturesSymbol()).toBe('NEWUSDT');
  selectFuturesSymbol('LATERUSDT');
  selectFuturesSymbol('ETHUSDT');
  publishContracts('BTCUSDT', 'ETHUSDT', 'LATERUSDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
});
