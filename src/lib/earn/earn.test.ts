import { expect, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  autoSubscriptionAmount,
  calculateEarnings,
  checkSubscription,
  dayInterest,
  maxSubscription,
  redeemedAmount,
  roundRedemption,
  termInterest,
  termOf,
} from '.';

const limits = (min: number, max: number, position = 0) => ({
  minPurchaseAmount: new Decimal(min),
  maxPurchaseAmount: new Decimal(max),
  positionAmount: new Decimal(position),
});
const partlyUsedLimits = limits(10, 100, 60);

test.each([
  ['9', partlyUsedLimits, 1000, 'lessThanMinPurchaseAmount'],
  ['10', partlyUsedLimits, 1000, null],
  ['40', partlyUsedLimits, 1000, null],
  ['40.01', partlyUsedLimits, 1000, 'exceedMaxPurchaseAmount'],
  ['6', limits(1, 1000), 5, 'exceedSpotAvailable'],
  ['5', limits(1, 1000), 5, null],
  ['0', limits(0, 1000), 5, 'lessThanMinPurchaseAmount'],
  ['1', limits(0, 100, 120), 5, 'exceedMaxPurchaseAmount'],
])('finds the first problem of a subscription of %s', (amount, productLimits, balance, problem) => {
  expect(checkSubscription(new Decimal(amount), productLimits, new Decimal(balance))).toBe(problem);
});

test.each([
  ['3.25', 100, '3.25'],
  ['500', 100, '100'],
  ['0.123456789', 100, '0.12345678'],
])(
  'with a balance of %s and a maximum of %s, allows a subscription of %s',
  (balance, max, expected) => {
    expect(String(maxSubscription(limits(0, max), new Decimal(balance)))).toBe(expected);
  },
);

test.each([
  [9, 0],
  [10, 10],
  [150, 100],
])('with a balance of %s, automatically subscribes %s', (balance, subscribed) => {
  expect(autoSubscriptionAmount(limits(10, 100), new Decimal(balance)).toNumber()).toBe(subscribed);
});

test('rounds interest down', () => {
  const rate = new Decimal('0.05');
  const monday = dayInterest(new Decimal(1000), rate);
  expect(monday.toFixed(8)).toBe('0.13698630');
  expect(dayInterest(monday.plus(1000), rate).toFixed(8)).toBe('0.13700506');
  expect(dayInterest(new Decimal(600), rate).toFixed(8)).toBe('0.08219178');
  expect(String(termInterest(new Decimal(1006), new Decimal('0.073'), 30))).toBe('6.036');
});

test('starts a term at the beginning of the next day', () => {
  const { start, end } = termOf(Date.UTC(2026, 2, 1, 10), 30);
  expect([start, end]).toEqual([Date.UTC(2026, 2, 2), Date.UTC(2026, 3, 1)]);
});

test('redeems the whole position even if the number in the request has fewer digits', () => {
  const total = new Decimal('123456789.12345678');
  const requested = roundRedemption(total);
  expect(String(requested)).toBe('123456789.123456');
  expect(String(redeemedAmount(requested, total))).toBe('123456789.12345678');
  const less = new Decimal('123456789.12345578');
  expect(String(redeemedAmount(less, total))).toBe('123456789.123455');
});

test.each([
  ['a flexible product', '0.05', null, [365, 730, 1095, 1825], ['51.26749647']],
  ['a fixed product', '0.073', 30, [30, 60, 90, 120, 150], ['6', '12.036', '18.108216']],
  ['a fixed product without a lock period', '0.073', 0, [30, 60, 90, 120, 150], ['6']],
])('calculates the earnings of %s', (_, rate, lockPeriod, days, earnings) => {
  const all = calculateEarnings({
    amount: new Decimal(1000),
    annualRate: new Decimal(rate),
    lockPeriod,
  });
  expect(all.map((term) => term.days)).toEqual(days);
  expect(all.slice(0, earnings.length).map((term) => String(term.earnings))).toEqual(earnings);
});
