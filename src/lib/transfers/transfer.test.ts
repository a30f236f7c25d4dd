import { expect, test } from 'vitest';
import {
  type FuturesBonus,
  remainingBonus,
  roundTransferAmount,
  transferableFuturesFunds,
} from '.';

const bonus = (fields: Partial<FuturesBonus>): FuturesBonus => ({
  couponType: 'COUPON_TRIAL_FUNDS',
  availableBonus: null,
  availableAmount: null,
  frozenAmount: null,
  amountTotal: null,
  amountUsed: null,
  ...fields,
});
const account = (symbol: string, availableAmount: string, more = {}) => ({
  symbol,
  availableAmount,
  principal: null,
  availableBonus: null,
  ...more,
});

test.each([
  ['1.23456789', 'spot', 1.234567],
  ['123456789012.123456', 'futures', 123456789012.123],
  ['0.0000009', 'spot', 0],
  ['1504.21917838', 'earn', 1504.21917838],
] as const)('rounds a transfer of %s from the %s account to %s', (amount, from, sent) => {
  expect(roundTransferAmount(amount, from).toNumber()).toBe(sent);
});

test.each([
  ['its available and frozen amounts', bonus({ availableAmount: '30', frozenAmount: '20' }), '50'],
  ['its total and used amounts', bonus({ amountTotal: '50', amountUsed: '12.5' }), '37.5'],
  ['the account if the bonus has no amounts', bonus({}), '7'],
  [
    'the total, not the available amount, of a trading bonus',
    bonus({ couponType: 'COUPON_TRADING_BONUS', availableAmount: '30', amountTotal: '9' }),
    '9',
  ],
  ['the account if there is no bonus record', null, '7'],
])('calculates the remaining bonus from %s', (_, fields, remaining) => {
  expect(remainingBonus(fields, { availableBonus: '7' }).toString()).toBe(remaining);
});

test("allows only the user's own money to leave the futures account", () => {
  const unused = bonus({ amountTotal: '50', amountUsed: '0' });
  const own = (funds: ReturnType<typeof account>) =>
    transferableFuturesFunds(funds, unused)?.toString();
  expect(own(account('USDT', '150'))).toBe('100');
  expect(own(account('USDT', '20'))).toBe('0');
  expect(own(account('BTC', '0.3'))).toBe('0.3');
  expect(own(account('USDT', '150', { principal: '120' }))).toBe('120');
  expect(own(account('BTC', '0.3', { availableAmount: null }))).toBe('0');
  // The positions have lost more than the account holds.
  expect(own(account('USDT', '0', { principal: '-12.5' }))).toBe('0');
  expect(own(account('BTC', '-0.01'))).toBe('0');
  expect(transferableFuturesFunds(account('USDT', ''), unused)).toBeNull();
});
