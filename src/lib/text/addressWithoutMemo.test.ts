import { expect, test } from 'vitest';
import { addressWithoutMemo } from './addressWithoutMemo';

test.each([
  ['rExchange_10234', '10234', 'rExchange'],
  ['wallet_1_1', '1', 'wallet_1'],
  ['wallet_12', '1', 'wallet_12'],
  ['wallet_1', '', 'wallet_1'],
])('reads %s with the memo %j as the address %s', (stored, memo, address) => {
  expect(addressWithoutMemo(stored, memo)).toBe(address);
});
