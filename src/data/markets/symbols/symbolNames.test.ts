/*
 * Checks how symbols are taken apart into coins: by their ending alone, by a known quote coin, and
 * by way of the coin store when a coin's display name differs from its name. No symbols are loaded
 * here, so `baseCoinOf` and `quoteCoinOf` have to fall back on splitting the text.
 */
import { expect, onTestFinished, test } from 'vitest';
import { readCoin } from '../coins/Coin';
import { coinStore } from '../coins/coinStore';
import type { MarketSymbol } from './MarketSymbol';
import {
  baseCoinOf,
  quoteCoinOf,
  splitContractSymbol,
  splitSymbolName,
  tradedCoin,
} from './symbolNames';

// A quote coin on its own isn't split, and "BTC" isn't a known ending, so "ETHBTC" stays whole.
test.each([
  ['BTC/USDT', ['BTC', 'USDT']],
  ['BTCUSDT', ['BTC', 'USDT']],
  ['ethusdc', ['eth', 'usdc']],
  ['XYZUSD', ['XYZ', 'USD']],
  ['USDT', ['USDT', '']],
  ['ETHBTC', ['ETHBTC', '']],
])('splits %s into %j', (symbol, expected) => {
  const { base, quote } = splitSymbolName(symbol);
  expect([base, quote]).toEqual(expected);
});

// "LUNA2USDT" without its quote is "LUNA2", which differs from the displayed "LUNA", so the name
// in the symbol wins.
test.each([
  ['LUNA2USDT', 'LUNA', 'LUNA2'],
  ['LUNAUSDT', 'LUNC', 'LUNA'],
  ['LUNA2USDT', 'LUNA2', 'LUNA2'],
  ['XECUSDT', 'XEC', 'BCHA'],
  ['NEWUSDT', 'NEW', 'NEW'],
  ['STETHUSDT', 'STETH', 'stETH'],
  ['USDEUSDT', 'USDe', 'USDe'],
  ['USDEUSDT', 'USDE', 'USDE'],
])('for %s, displayed as %s, returns the traded coin %s', (symbol, base, coin) => {
  const names = {
    LUNA2: 'LUNA',
    LUNA: 'LUNC',
    BCHA: 'XEC',
    stETH: 'stETH',
    USDE: 'USDE',
    USDe: 'USDe',
  };
  const coins = Object.entries(names).map(([name, showName]) => readCoin({ name, showName }));
  // The store is shared by the tests, so its state is put back afterwards.
  const before = coinStore.getState();
  onTestFinished(() => coinStore.setState(before));
  coinStore.setState({ byName: new Map(coins.map((coin) => [coin.name, coin])) });
  expect(tradedCoin({ symbol, base, quote: 'USDT' } as MarketSymbol)).toBe(coin);
});

test.each([
  ['BTCUSDT', ['BTC', 'USDT']],
  ['1000SATSUSDT', ['1000SATS', 'USDT']],
  ['BTCUSDT-0326', ['BTC', 'USDT-0326']],
  ['BTC-0326', ['BTC-0326', '']],
])('splits the contract %s without losing a part of its symbol', (symbol, parts) => {
  expect(splitContractSymbol(symbol, 'USDT')).toEqual(parts);
});

test("returns the coins of a symbol that isn't loaded yet", () => {
  expect([baseCoinOf('spot', 'ETHUSDC'), quoteCoinOf('spot', 'ETHUSDC')]).toEqual(['ETH', 'USDC']);
});
