import { expect, test } from 'vitest';
import { fundsInUse, losesMore } from './fundsInUse';

const coupon = { type: 'COUPON_DEDUCTION', remainAmount: '12.345', couponValue: '20' };
const bonus = { couponType: 'COUPON_TRIAL_FUNDS', availableBonus: '7', availableAmount: '7' };
const trading = { couponType: 'COUPON_TRADING_BONUS' };

test.each([
  ['a coupon', coupon, bonus, { type: 'COUPON_DEDUCTION', rest: '12.345' }],
  ['an untouched coupon', { ...coupon, remainAmount: null }, null, { rest: '20' }],
  ['a bonus that came without one', null, bonus, { type: 'COUPON_TRIAL_FUNDS', rest: '7' }],
  ['a trading bonus', null, { ...bonus, ...trading, availableAmount: '5' }, { rest: '5' }],
  ['a bonus told by its amount alone', null, { ...bonus, availableBonus: '' }, { rest: '7' }],
  [
    'an unknown rest',
    null,
    { ...bonus, availableBonus: null, availableAmount: null },
    { rest: null },
  ],
])('the next coupon takes away %s', (_, active, given, inUse) => {
  expect(fundsInUse(active, given)).toMatchObject(inUse);
});

test('nothing is taken away where nothing is left', () => {
  expect(fundsInUse(null, null)).toBeNull();
  expect(fundsInUse(null, { ...bonus, availableBonus: '0' })).toBeNull();
});

test('whoever was asked about one rest is asked again about another one, or more', () => {
  const [trial, deduction] = ['COUPON_TRIAL_FUNDS', 'COUPON_DEDUCTION'];
  const asked = { type: trial, rest: '12' };
  expect(losesMore({ type: trial, rest: '11.9' }, asked)).toBe(false);
  expect(losesMore({ type: trial, rest: '12.1' }, asked)).toBe(true);
  expect(losesMore({ type: deduction, rest: '1' }, asked)).toBe(true);
  expect(losesMore({ type: trial, rest: null }, null)).toBe(true);
  expect(losesMore(null, asked)).toBe(false);
});
