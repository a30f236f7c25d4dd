import { expect, test } from 'vitest';
import type { MarketSymbol } from './MarketSymbol';
import { baseCoinOf, quoteCoinOf, splitSymbolName } from './symbolNames';

test.each([
  ['BTC/USDT', undefined, ['BTC', 'USDT']],
  ['BTCUSDT', undefined, ['BTC', 'USDT']],
  ['ethusdc', undefined, ['eth', 'usdc']],
  ['XYZUSD', undefined, ['XYZ', 'USD']],
  ['USDT', undefined, ['USDT', '']],
  ['ETHBTC', undefined, ['ETHBTC', '']],
  ['ETHBTC', 'ETH', ['ETH', 'BTC']],
])('%s, known by %s, is %j', (symbol, base, expected) => {
  const { base: first, quote } = splitSymbolName(
    symbol,
    base ? ({ base } as MarketSymbol) : undefined,
  );
  expect([first, quote]).toEqual(expected);
});

test('a symbol that is not known yet has coins all the same', () => {
  expect([baseCoinOf('spot', 'ETHUSDC'), quoteCoinOf('spot', 'ETHUSDC')]).toEqual(['ETH', 'USDC']);
});
