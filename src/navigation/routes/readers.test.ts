/*
 * Checks the readers that clean up names and search text before a page displays them. The coin
 * reader also depends on the spelling lookup in the shared ports, so a test that replaces the
 * lookup has to put back one that returns null.
 */
import { expect, onTestFinished, test } from 'vitest';
import { provideToNavigation } from '../ports';
import { coinName, searchText, symbolName } from './readers';

// Names may have 24 characters, so 25 are too many, and U+202E is refused as an invisible control
// character.
test.each([
  ['stETH', 'stETH', 'STETH'],
  ['$X', '$X', '$X'],
  ['币安人生USDT', '币安人生USDT', '币安人生USDT'],
  ['Your account is locked', '', ''],
  ['x'.repeat(25), '', ''],
  ['\u202EBTC', '', ''],
  [undefined, '', ''],
])('reads %j as the coin %j and the pair %j', (value, coin, pair) => {
  expect([coinName(value), symbolName(value)]).toEqual([coin, pair]);
});

test("uses the exchange's spelling of a coin, and capitals while the coins aren't loaded", () => {
  expect([coinName('btc'), coinName('steth')]).toEqual(['BTC', 'STETH']);
  provideToNavigation({ canonicalCoinName: (name) => (name === 'steth' ? 'stETH' : name) });
  onTestFinished(() => provideToNavigation({ canonicalCoinName: () => null }));
  // 'sats' stays in lower case because any name from the lookup is used unchanged.
  expect([coinName('steth'), coinName('sats')]).toEqual(['stETH', 'sats']);
});

test.each([
  ['btc', 'btc'],
  ['1000PEPE/USDT', '1000PEPE/USDT'],
  ['Your account is locked, call 555 0100', ''],
  ['Your_account_is_locked', ''],
  ['您的账户已冻结请联系客服', ''],
  ['tembix.example/help', ''],
  [undefined, ''],
])('reads the search text %j of a link as %j', (content, filledIn) => {
  expect(searchText(content)).toBe(filledIn);
});
