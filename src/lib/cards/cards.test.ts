import { expect, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  allowsCard,
  CARD_STATE,
  cardBalance,
  cardCosts,
  checkCardCosts,
  latestBirthday,
  mayApplyForAnother,
  mostToTopUp,
} from '.';

const decimal = (text: string) => new Decimal(text);

test.each([
  ['a new card', '100', '1.5', '10', '1.5', '111.5'],
  ['a top-up', '12.34', '1.5', '0', '0.1851', '12.5251'],
  ['a new card without a first top-up', '0', '1.5', '10', '0', '10'],
  ['cents that floating point would spoil', '0.3', '1', '0.1', '0.003', '0.403'],
])('%s: %s with %s %% and a price of %s', (_, amount, rate, price, fee, total) => {
  const costs = cardCosts(decimal(amount), decimal(rate), decimal(price));
  expect([`${costs.fee}`, `${costs.total}`]).toEqual([fee, total]);
});

test.each([
  ['50', '1000000', null],
  ['1000', '1000000', null],
  ['49.99', '1000000', 'belowLeast'],
  ['1000.01', '1000000', 'aboveMost'],
  ['100', '111', null],
  ['100', '110.99', 'exceedsBalance'],
])('%s with a balance of %s: %s', (amount, balance, problem) => {
  const costs = cardCosts(decimal(amount), decimal('1'), decimal('10'));
  const limits = { least: decimal('50'), most: decimal('1000') };
  expect(checkCardCosts(costs, limits, decimal(balance))).toBe(problem);
});

test.each([
  ['1000', '1', '5000', '990.09'],
  ['103', '3', '5000', '100'],
  ['103', '3', '99.999', '99.99'],
])('of %s with %s %% and at most %s, %s can be put onto a card', (balance, rate, most, result) => {
  expect(`${mostToTopUp(decimal(balance), decimal(rate), decimal(most))}`).toBe(result);
});

test('what a card allows depends on its state', () => {
  const actions = ['topUp', 'reveal', 'freeze', 'unfreeze', 'giveUp', 'delete', 'statement', 'pay'];
  const allowed = Object.entries(CARD_STATE).map(([name, state]) => [
    name,
    actions.filter((action) => allowsCard(action as 'pay', state)).join(' '),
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
  expect(allowsCard('pay', null)).toBe(false);
});

test('what is on a card is what has arrived, less payments and fees, and what came back', () => {
  const paid = { amount: decimal('22'), fees: [decimal('0.22'), decimal('0.33')], isCredit: false };
  const refund = { amount: decimal('22'), fees: [], isCredit: true };
  expect(`${cardBalance(decimal('100'), [paid])}`).toBe('77.45');
  expect(`${cardBalance(decimal('100'), [paid, refund])}`).toBe('99.45');
});

test('cards that are over leave room for another', () => {
  const cards = (...states: (keyof typeof CARD_STATE)[]) =>
    states.map((state) => ({ status: CARD_STATE[state], maxOpenCardCount: 2 }));
  expect(mayApplyForAnother(cards('active', 'failed'))).toBe(true);
  expect(mayApplyForAnother(cards('active', 'cancelled', 'frozen'))).toBe(false);
  expect(mayApplyForAnother(cards('active', 'applied'))).toBe(false);
  expect(mayApplyForAnother([])).toBe(true);
});

test.each([
  ['2025-06-15', '2007-06-14'],
  ['2025-03-01', '2007-02-28'],
  ['2025-05-31', '2007-05-30'],
  ['2028-03-01', '2010-02-28'],
])('on %s holders are born on %s at the latest', (today, latest) => {
  expect(latestBirthday(new Date(`${today}T12:00`))).toEqual(new Date(`${latest}T00:00`));
});
