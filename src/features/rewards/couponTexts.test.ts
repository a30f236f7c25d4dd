import { expect, test, vi } from 'vitest';
import type { Coupon } from './Coupon';
import { validityText } from './couponTexts';

vi.mock('@/texts', () => ({
  l10nTranslate: (_: string, { first, last, days }: Record<string, string>) =>
    days ? `${days} days` : `${first} to ${last}`,
}));

test.each([
  [new Date(2026, 0, 8), '2026-01-07'],
  [new Date(2026, 0, 8, 9), '2026-01-08'],
])('the last day of a coupon that ends on %s is %s', (end, day) => {
  const coupon = { acquireTime: Number(new Date(2026, 0, 1)), activeExpireTime: Number(end) };
  expect(validityText(coupon as Coupon)).toBe(`2026-01-01 to ${day}`);
});

test('an end of 0 is none: its days tell how long it holds', () => {
  const coupon = { acquireTime: 0, activeExpireTime: 0, validDays: 7 };
  expect(validityText(coupon as Coupon)).toBe('7 days');
});

test.each([0, null])(
  'one without an end, whose days are %s, shows when it was obtained',
  (validDays) => {
    const acquireTime = Number(new Date(2026, 0, 1, 9));
    const coupon = { acquireTime, activeExpireTime: null, validDays };
    expect(validityText(coupon as Coupon)).toBe('2026-01-01 09:00:00');
  },
);
