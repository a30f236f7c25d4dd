import { expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { Decimal } from '../decimal';
import {
  allowanceInCoin,
  amountIncludingFee,
  arrivingAmount,
  canBeCancelled,
  findAmountProblem,
  fitsQuickLimits,
  isRefunded,
  isWithdrawalLocked,
  maxWithdrawal,
  minWithdrawal,
  type WithdrawalTerms,
  withdrawnWithinDay,
} from '.';

const d = (text: string) => new Decimal(text);

const terms = (fields: Partial<WithdrawalTerms> = {}): WithdrawalTerms => ({
  fee: d('1'),
  minAmount: d('10'),
  maxAmount: d('50'),
  decimals: 8,
  ...fields,
});

test.each([
  ['the maximum of the network', '100', d('80'), 8, '50'],
  ['the remaining allowance', '100', d('20'), 8, '20'],
  ['the maximum of the network if the allowance is unlimited', '100', 'unlimited', 8, '50'],
  ['the balance, rounded down', '9.999', d('80'), 2, '9.99'],
] as const)(
  'limits the amount that can be entered to %s',
  (_name, balance, allowance, decimals, max) => {
    const maxAmount = maxWithdrawal({ balance: d(balance), allowance }, terms({ decimals }));
    expect(maxAmount?.toString()).toBe(max);
  },
);

test('does not treat a missing balance, allowance or fee as zero', () => {
  expect(maxWithdrawal({ balance: null, allowance: d('1') }, terms())).toBeNull();
  expect(maxWithdrawal({ balance: d('1'), allowance: null }, terms())).toBeNull();
  expect(arrivingAmount(d('10'), terms({ fee: null }))).toBeNull();
  expect(findAmountProblem(d('10'), null, terms())).toBeUndefined();
  expect(findAmountProblem(d('10'), d('20'), terms({ fee: null }))).toBeUndefined();
});

test.each([
  ['10', '1', 8, '9', '10'],
  ['10', '0.005', 2, '9.99', '9.995'],
  ['10', '0.5', 8, '9.5', '10'],
])(
  'from an amount of %s, subtracts a fee of %s, with %s decimal places',
  (amount, fee, decimals, arriving, paid) => {
    const arrives = arrivingAmount(d(amount), { fee: d(fee), decimals });
    expect(arrives?.toString()).toBe(arriving);
    expect(arrives?.plus(fee).toString()).toBe(paid);
  },
);

test('adds the fee to the amount that has to arrive, and rounds up', () => {
  expect(amountIncludingFee(d('10'), terms())?.toString()).toBe('11');
  const rounded = { fee: d('0.005'), decimals: 2 };
  expect(amountIncludingFee(d('10'), rounded)?.toString()).toBe('10.01');
  expect(arrivingAmount(d('10.01'), rounded)?.toString()).toBe('10');
});

test.each([
  ['10', terms(), 'outOfLimits'],
  ['11', terms(), null],
  ['51', terms(), null],
  ['51.1', terms(), 'outOfLimits'],
  ['60.1', terms(), 'moreThanPossible'],
  ['0.3', terms({ fee: d('0.5'), minAmount: null }), 'outOfLimits'],
  ['0.5', terms({ fee: d('0.5'), minAmount: null }), 'outOfLimits'],
  ['0.6', terms({ fee: d('0.5'), minAmount: null }), null],
])(
  'checks the amount %s against the balance, the fee and the limits',
  (amount, withdrawalTerms, problem) => {
    expect(findAmountProblem(d(amount), d('60'), withdrawalTerms)).toBe(problem);
  },
);

test.each([
  [terms(), '11'],
  [terms({ minAmount: d('0.005'), fee: d('0.001'), decimals: 2 }), '0.02'],
  [terms({ minAmount: null, fee: d('0.5') }), '0.50000001'],
])(
  'includes the fee in the smallest amount, and accepts exactly that amount',
  (withdrawalTerms, min) => {
    expect(minWithdrawal(withdrawalTerms)?.toFixed()).toBe(min);
    expect(findAmountProblem(d(min), d('60'), withdrawalTerms)).toBeNull();
  },
);

test('converts the allowance at the current price, and counts withdrawals for 24 hours', () => {
  const inCoin = (withdrawn: string, price: string) => {
    const { total, remaining } = allowanceInCoin(d('10000'), d(withdrawn), d(price));
    return [total.toString(), remaining.toString()];
  };
  expect(inCoin('0', '60000')).toEqual(['0.16666666', '0.16666666']);
  expect(inCoin('3000', '60000')).toEqual(['0.16666666', '0.11666666']);
  expect(inCoin('3000', '50000')).toEqual(['0.2', '0.14']);
  expect(inCoin('10001', '50000')).toEqual(['0.2', '0']);
  const withdrawals = [
    { time: 0, value: d('1000') },
    { time: HOUR, value: d('200') },
  ];
  expect(withdrawnWithinDay(withdrawals, 24 * HOUR).toString()).toBe('200');
});

test('requires no verification for withdrawals to trusted targets within the limits', () => {
  const limits = { perWithdrawal: d('500'), perDay: d('1000') };
  const fits = (value: string, before: string) => fitsQuickLimits(d(value), d(before), limits);
  expect([fits('400', '0'), fits('400', '400'), fits('400', '800')]).toEqual([true, true, false]);
  expect(fits('600', '0')).toBe(false);
});

test('locks withdrawals for 24 hours after a security change', () => {
  const monday = Date.UTC(2026, 2, 2, 10);
  expect(isWithdrawalLocked(monday, monday + 24 * HOUR - 1)).toBe(true);
  expect(isWithdrawalLocked(monday, monday + 24 * HOUR)).toBe(false);
  expect(isWithdrawalLocked(null, monday)).toBe(false);
});

test('cancels only pending withdrawals, and returns the money of refused, failed and cancelled ones', () => {
  const statuses = [0, 1, 2, 3, 4, 5, 6];
  expect(statuses.filter(canBeCancelled)).toEqual([0]);
  expect(statuses.filter(isRefunded)).toEqual([2, 4, 6]);
  expect(canBeCancelled(null)).toBe(false);
});
