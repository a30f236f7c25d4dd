/*
 * Pins down which funds a new coupon would replace and when the user has to be asked again about
 * losing them. The first two tests feed coupon and bonus pairs to `fundsInUse`; the last compares
 * its kind of result with one already confirmed through `losesMore`.
 */
import { expect, test } from 'vitest';
import { fundsInUse, losesMore } from './fundsInUse';

const coupon = { type: 'COUPON_DEDUCTION', remainAmount: '12.345', couponValue: '20' };
const bonus = { couponType: 'COUPON_TRIAL_FUNDS', availableBonus: '7', availableAmount: '7' };
const trading = { couponType: 'COUPON_TRADING_BONUS' };

// An active coupon wins over a bonus, so the first row yields 12.345 and not 7. `toMatchObject`
// checks only the fields that a row lists.
test.each([
  ['a partly used coupon', coupon, bonus, { type: 'COUPON_DEDUCTION', remaining: '12.345' }],
  ['an unused coupon', { ...coupon, remainAmount: null }, null, { remaining: '20' }],
  ['a bonus without a coupon', null, bonus, { type: 'COUPON_TRIAL_FUNDS', remaining: '7' }],
  ['a trading bonus', null, { ...bonus, ...trading, availableAmount: '5' }, { remaining: '5' }],
  ['a bonus without `availableBonus`', null, { ...bonus, availableBonus: '' }, { remaining: '7' }],
  [
    'a bonus with an unknown amount',
    null,
    { ...bonus, availableBonus: null, availableAmount: null },
    { remaining: null },
  ],
])('returns what the next coupon would replace: %s', (_, active, bonusInUse, inUse) => {
  expect(fundsInUse(active, bonusInUse)).toMatchObject(inUse);
});

test('returns null if nothing is left to lose', () => {
  expect(fundsInUse(null, null)).toBeNull();
  // Zero counts as used up, whereas an unknown amount (null) still yields an entry.
  expect(fundsInUse(null, { ...bonus, availableBonus: '0' })).toBeNull();
});

test('asks again only if the user would lose other funds, or more, than they have agreed to', () => {
  const [trial, deduction] = ['COUPON_TRIAL_FUNDS', 'COUPON_DEDUCTION'];
  const confirmed = { type: trial, remaining: '12' };
  expect(losesMore({ type: trial, remaining: '11.9' }, confirmed)).toBe(false);
  expect(losesMore({ type: trial, remaining: '12.1' }, confirmed)).toBe(true);
  expect(losesMore({ type: deduction, remaining: '1' }, confirmed)).toBe(true);
  // Unknown against a known 12 counts as more, but unknown against unknown is unchanged and needs
  // no new question.
  const unknown = { type: trial, remaining: null };
  expect(losesMore(unknown, confirmed)).toBe(true);
  expect(losesMore(unknown, unknown)).toBe(false);
  expect(losesMore({ type: trial, remaining: null }, null)).toBe(true);
  expect(losesMore(null, confirmed)).toBe(false);
});
