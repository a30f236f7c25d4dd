import { expect, test } from 'vitest';
import { searchedName } from './readers';

test.each([
  ['btc', 'btc'],
  ['1000PEPE/USDT', '1000PEPE/USDT'],
  ['Your account is locked, call 555 0100', ''],
  ['Your_account_is_locked', ''],
  ['您的账户已冻结请联系客服', ''],
  ['tembix.example/help', ''],
  [undefined, ''],
])('a link that has %j looked up fills in %j', (content, filledIn) => {
  expect(searchedName(content)).toBe(filledIn);
});
