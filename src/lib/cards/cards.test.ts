/*
 * Checks the card rules: costs and limits of payments, the balance, what each card state permits,
 * and the age of the holder. Amounts go in as strings and come out as strings, so a lost or added
 * decimal fails a test. Dates are built in local time, as `latestAllowedBirthday` does.
 */
import { expect, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  CARD_STATE,
  canApplyForCard,
  cardBalance,
  cardCosts,
  checkCardCosts,
  isCardActionAllowed,
  latestAllowedBirthday,
  maxTopUp,
} from '.';

const decimal = (text: string) => new Decimal(text);

// Fees aren't rounded: 1.5 percent of 12.34 is 0.1851, so the total keeps four decimals.
test.each([
  ['a new card', '100', '1.5', '10', '1.5', '111.5'],
  ['a top-up', '12.34', '1.5', '0', '0.1851', '12.5251'],
  ['a new card without a first top-up', '0', '1.5', '10', '0', '10'],
  ['an amount that floating point numbers would change', '0.3', '1', '0.1', '0.003', '0.403'],
])(
  'calculates the costs of %s: %s with a fee of %s percent and a price of %s',
  (_, amount, rate, price, fee, total) => {
    const costs = cardCosts(decimal(amount), decimal(rate), decimal(price));
    expect([`${costs.fee}`, `${costs.total}`]).toEqual([fee, total]);
  },
);

test.each([
  ['50', '1000000', null],
  ['1000', '1000000', null],
  ['49.99', '1000000', 'belowMin'],
  ['1000.01', '1000000', 'aboveMax'],
  ['100', '111', null],
  ['100', '110.99', 'exceedsBalance'],
])('checks a payment of %s with a balance of %s: %s', (amount, balance, problem) => {
  // With a fee of 1 percent and a price of 10, an amount of 100 costs 100 + 10 + 1 = 111. That is
  // why a balance of 111 is just enough and 110.99 is not.
  const costs = cardCosts(decimal(amount), decimal('1'), decimal('10'));
  const limits = { min: decimal('50'), max: decimal('1000') };
  expect(checkCardCosts(costs, limits, decimal(balance))).toBe(problem);
});

// The result must be rounded down: 1000 / 1.01 = 990.099…, and a top-up of 990.10 would cost
// 1000.001, more than the balance. In the last row the maximum applies, and it is cut to two
// decimals too.
test.each([
  ['1000', '1', '5000', '990.09'],
  ['103', '3', '5000', '100'],
  ['103', '3', '99.999', '99.99'],
])(
  'with a balance of %s, a fee of %s percent and a maximum of %s, allows a top-up of %s',
  (balance, rate, max, result) => {
    expect(`${maxTopUp(decimal(balance), decimal(rate), decimal(max))}`).toBe(result);
  },
);

test('allows only the actions that fit the state of the card', () => {
  // `filter` keeps this order, so the expected strings below must list their actions in the same
  // order.
  const actions = ['topUp', 'reveal', 'freeze', 'unfreeze', 'giveUp', 'delete', 'statement', 'pay'];
  const allowed = Object.entries(CARD_STATE).map(([name, state]) => [
    name,
    actions.filter((action) => isCardActionAllowed(action as 'pay', state)).join(' '),
  ]);
  expect(Object.fromEntries(allowed)).toEqual({
    applied: '',
    beingMade: '',
    active: 'topUp reveal freeze statement pay',
    failed: 'delete',
    frozen: 'unfreeze statement',
    cancelling: 'statement',
    cancelled: 'delete statement',
    freezing: 'statement pay',
    unfreezing: 'statement',
    cancelFailed: 'giveUp statement',
    freezeFailed: 'freeze giveUp statement pay',
    unfreezeFailed: 'unfreeze giveUp statement',
  });
  expect(isCardActionAllowed('pay', null)).toBe(false);
});

test('calculates the balance of a card from top-ups, payments, fees and refunds', () => {
  // The payment deducts 22 + 0.22 + 0.33 = 22.55. The refund returns only the 22, so the fees of
  // 0.55 remain deducted.
  const paid = { amount: decimal('22'), fees: [decimal('0.22'), decimal('0.33')], isCredit: false };
  const refund = { amount: decimal('22'), fees: [], isCredit: true };
  expect(`${cardBalance(decimal('100'), [paid])}`).toBe('77.45');
  expect(`${cardBalance(decimal('100'), [paid, refund])}`).toBe('99.45');
});

test('does not count failed and cancelled cards towards the maximum', () => {
  const cards = (...states: (keyof typeof CARD_STATE)[]) =>
    states.map((state) => ({ status: CARD_STATE[state], maxOpenCardCount: 2 }));
  expect(canApplyForCard(cards('active', 'failed'))).toBe(true);
  expect(canApplyForCard(cards('active', 'cancelled', 'frozen'))).toBe(false);
  expect(canApplyForCard(cards('active', 'applied'))).toBe(false);
  expect(canApplyForCard([])).toBe(true);
});

// In the last row, the day before is 29 February 2028. February 2010 has no such day, so the date
// is clamped to the 28th.
test.each([
  ['2025-06-15', '2007-06-14'],
  ['2025-03-01', '2007-02-28'],
  ['2025-05-31', '2007-05-30'],
  ['2028-03-01', '2010-02-28'],
])('on %s, the latest allowed date of birth of a card holder is %s', (today, latest) => {
  // A date with a time but no zone is parsed as local time, whereas a date alone would be UTC and
  // could fall on another day.
  expect(latestAllowedBirthday(new Date(`${today}T12:00`))).toEqual(new Date(`${latest}T00:00`));
});
