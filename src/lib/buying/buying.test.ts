/*
 * Checks the purchase functions that `index.ts` exports, with amounts built from strings so that
 * no floating-point error enters. Table rows put amounts on or just beside a boundary, and the
 * limits are inclusive. Quote results are compared as text.
 */
import { expect, test } from 'vitest';
import { Decimal } from '../decimal';
import { calculateQuote, findPurchaseProblem, moneyText, purchaseLimitsOf } from '.';

const decimal = (text: string) => new Decimal(text);

// Decimals are checked before the limits: 10.123456789 lies between 10 and 1000, but its nine
// decimals exceed the eight allowed for USD.
test.each([
  ['USD', '10', null],
  ['USD', '1000', null],
  ['USD', '9.99', 'outsideLimits'],
  ['USD', '1000.01', 'outsideLimits'],
  ['USD', '234.567', null],
  ['USD', '10.12345678', null],
  ['USD', '10.123456789', 'decimals'],
  ['VND', '100', null],
  ['VND', '100.5', 'decimals'],
] as const)(
  'with limits of 10 to 1000 %s, checks an amount of %s: %s',
  (currency, amount, problem) => {
    expect(findPurchaseProblem(decimal(amount), currency, { min: '10', max: '1000' })).toBe(
      problem,
    );
  },
);

test('returns the limits of the payment method, "notAvailable" if there is none, and null if they are unknown', () => {
  const way = (payWayCode: string, min: string | null, max: string | null) => ({
    payWayCode,
    minPurchaseAmount: min,
    maxPurchaseAmount: max,
  });
  // The second "card" shows that the first match wins. "bank" lacks only its maximum, yet the
  // result is null as a whole.
  const ways = [way('card', '10', '1000'), way('card', '20', '50'), way('bank', '5', null)];
  expect(purchaseLimitsOf(ways, 'card')).toEqual({ min: '10', max: '1000' });
  expect(purchaseLimitsOf(ways, 'bank')).toBeNull();
  expect(purchaseLimitsOf(ways, 'cash')).toBe('notAvailable');
});

test.each([
  ['10', '10.00'],
  ['10.005', '10.005'],
  ['1234.567', '1,234.567'],
  [null, '--'],
])('formats %s as %s', (amount, text) => expect(moneyText(amount)).toBe(text));

test.each([
  ['1.001', '95.404595'],
  ['1.002', '95.309381'],
])(
  'calculates the coins for 100 USD after fees of 4.5 USD, at a price of %s',
  (price, quantity) => {
    const fees = { providerFee: decimal('3.50'), networkFee: decimal('1') };
    const quote = calculateQuote({ amount: decimal('100'), price: decimal(price), ...fees }, 6);
    // 100 - (3.50 + 1) = 95.5, and 95.5 / 1.001 = 95.4045954…, which leaves 95.404595 with six
    // decimals.
    expect([quote.fee, quote.spent, quote.quantity].map(String)).toEqual(['4.5', '95.5', quantity]);
  },
);
