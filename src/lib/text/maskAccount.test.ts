import { expect, test } from 'vitest';
import { maskAccount } from './maskAccount';

test.each([
  ['anna.berg@mail.test', 'ann******@mail.test'],
  ['ab@mail.test', 'ab***@mail.test'],
  ['13800138000', '138******8000'],
  ['1234', '12***34'],
  ['123', '12***3'],
  ['1', '1'],
  ['', ''],
  ['138****8000', '138****8000'],
])('masks "%s" as "%s"', (account, masked) => {
  expect(maskAccount(account)).toBe(masked);
});
