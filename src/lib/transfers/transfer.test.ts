import { expect, test } from 'vitest';
import { type GivenBonus, ownFuturesFunds, sentAmount, trialFundsLeft } from '.';

const bonus = (given: Partial<GivenBonus>): GivenBonus => ({
  couponType: 'COUPON_TRIAL_FUNDS',
  availableBonus: null,
  availableAmount: null,
  frozenAmount: null,
  amountTotal: null,
  amountUsed: null,
  ...given,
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
] as const)('of %s in the %s account %s leaves', (amount, from, sent) => {
  expect(sentAmount(amount, from).toNumber()).toBe(sent);
});

test.each([
  ['what is free and bound', bonus({ availableAmount: '30', frozenAmount: '20' }), '50'],
  ['what has not been used', bonus({ amountTotal: '50', amountUsed: '12.5' }), '37.5'],
  ['what the account says', bonus({}), '7'],
  [
    'a trading bonus, by its use',
    bonus({ couponType: 'COUPON_TRADING_BONUS', availableAmount: '30', amountTotal: '9' }),
    '9',
  ],
  ['no bonus', null, '7'],
])('is left of a bonus: %s', (_, given, left) => {
  expect(trialFundsLeft(given, { availableBonus: '7' }).toString()).toBe(left);
});

test('only own money can leave the futures account', () => {
  const unused = bonus({ amountTotal: '50', amountUsed: '0' });
  const own = (funds: ReturnType<typeof account>) => ownFuturesFunds(funds, unused)?.toString();
  expect(own(account('USDT', '150'))).toBe('100');
  expect(own(account('USDT', '20'))).toBe('0');
  expect(own(account('BTC', '0.3'))).toBe('0.3');
  expect(own(account('USDT', '150', { principal: '120' }))).toBe('120');
  expect(own(account('BTC', '0.3', { availableAmount: null }))).toBe('0');
  // What positions have lost is more than what lies there.
  expect(own(account('USDT', '0', { principal: '-12.5' }))).toBe('0');
  expect(own(account('BTC', '-0.01'))).toBe('0');
  expect(ownFuturesFunds(account('USDT', ''), unused)).toBeNull();
});
