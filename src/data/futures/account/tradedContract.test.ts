import { beforeEach, expect, test } from 'vitest';
import type { MarketSymbol } from '@/data/markets';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { initKvStore } from '@/platform/storage';
import {
  chooseFuturesQuote,
  chooseFuturesSymbol,
  currentFuturesSymbol,
  onFuturesSymbolChange,
} from './tradedContract';

const list = (...symbols: string[]) =>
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
  list('BTCUSDT', 'ETHUSDT', 'SOLUSDC', 'ETHUSDC');
  chooseFuturesSymbol('BTCUSDT');
  changes = 0;
});

test('each coin has a contract of its own that is returned to', () => {
  chooseFuturesSymbol('ETHUSDT');
  chooseFuturesQuote('USDC');
  expect(currentFuturesSymbol()).toBe('SOLUSDC');
  chooseFuturesSymbol('ETHUSDC');
  chooseFuturesQuote('USDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
  chooseFuturesQuote('USDC');
  expect(currentFuturesSymbol()).toBe('ETHUSDC');
  expect(changes).toBe(5);
});

test('a contract that is listed no longer gives way, and comes back with the list', () => {
  chooseFuturesSymbol('ETHUSDT');
  list('BTCUSDT');
  expect(currentFuturesSymbol()).toBe('BTCUSDT');
  list('BTCUSDT', 'ETHUSDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
  expect(changes).toBe(3);
  chooseFuturesSymbol('ETHUSDT');
  expect(changes).toBe(3);
  list('BTCUSDT');
  chooseFuturesSymbol('BTCUSDT');
  list('BTCUSDT', 'ETHUSDT');
  expect(currentFuturesSymbol()).toBe('BTCUSDT');
});

test('a contract that isn’t known yet is turned to when it is, unless another was chosen', () => {
  chooseFuturesSymbol('ETHUSDT');
  chooseFuturesSymbol('NEWUSDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
  list('BTCUSDT', 'ETHUSDT', 'NEWUSDT');
  expect(currentFuturesSymbol()).toBe('NEWUSDT');
  chooseFuturesSymbol('LATERUSDT');
  chooseFuturesSymbol('ETHUSDT');
  list('BTCUSDT', 'ETHUSDT', 'LATERUSDT');
  expect(currentFuturesSymbol()).toBe('ETHUSDT');
});
