/*
 * Checks which validity text a coupon gets: a range of dates, a number of days, or the time it was
 * received.
 */
import { expect, test, vi } from 'vitest';
import type { Coupon } from './Coupon';
import { validityText } from './couponTexts';

// Returns the parameters instead of a translation, so that the tests see which text was chosen and
// with which dates.
vi.mock('@/texts', () => ({
  l10nTranslate: (_: string, { first, last, days }: Record<string, string>) =>
    days ? `${days} days` : `${first} to ${last}`,
}));

// Months count from 0, so these are 8 January at 00:00 and at 09:00. One millisecond earlier is
// the 7th for the first, but still the 8th for the second.
test.each([
  [new Date(2026, 0, 8), '2026-01-07'],
  [new Date(2026, 0, 8, 9), '2026-01-08'],
])('for a coupon that ends on %s, shows %s as the last day', (end, day) => {
  const coupon = { acquireTime: Number(new Date(2026, 0, 1)), activeExpireTime: Number(end) };
  expect(validityText(coupon as Coupon)).toBe(`2026-01-01 to ${day}`);
});

test('shows the number of valid days if the end time is 0', () => {
  const coupon = { acquireTime: 0, activeExpireTime: 0, validDays: 7 };
  expect(validityText(coupon as Coupon)).toBe('7 days');
});

test.each([0, null])(
  'shows when a coupon was received if it has no end time and its valid days are %s',
  (validDays) => {
    const acquireTime = Number(new Date(2026, 0, 1, 9));
    const coupon = { acquireTime, activeExpireTime: null, validDays };
    expect(validityText(coupon as Coupon)).toBe('2026-01-01 09:00:00');
  },
);
