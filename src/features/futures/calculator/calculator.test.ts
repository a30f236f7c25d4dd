import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import {
  EMPTY_TRADE,
  isComplete,
  liquidationPriceOf,
  profitOf,
  type Trade,
  targetPriceOf,
} from './calculator';

const trade: Trade = {
  ...EMPTY_TRADE,
  side: 'long',
  leverage: 20,
  isCross: false,
  openPrice: '60000',
  closePrice: '61200',
  quantity: '0.5',
};
/**
 * Same numbers as in `orderPlan.test.ts`: the order form must forecast the same liquidation prices
 * for market orders.
 */
const terms = {
  tiers: [{ maxValue: new Decimal(50_000), keepRate: new Decimal('0.004') }],
  feeRate: new Decimal('0.0005'),
};
const priceText = (changes: Partial<Trade>) => {
  const price = liquidationPriceOf({ ...trade, ...changes }, terms);
  return price instanceof Decimal ? price.toFixed(1) : price;
};

test('calculates the profit and return that the position would show', () => {
  const marginProfitAndReturn = (changes = {}) =>
    Object.values(profitOf({ ...trade, ...changes })).map((figure) => figure?.toNumber());
  expect(marginProfitAndReturn()).toEqual([1500, 600, 0.4]);
  expect(marginProfitAndReturn({ side: 'short' })).toEqual([1500, -600, -0.4]);
});

test.each([
  ['50', 'long', 61_500],
  ['50', 'short', 58_500],
  ['0', 'long', 60_000],
] as const)(
  'calculates the closing price for a return of %s % on a %s position',
  (rate, side, price) => {
    expect(targetPriceOf({ ...trade, rate, side })?.toNumber()).toBe(price);
  },
);

test.each([
  [{}, '57286.4'],
  [{ side: 'short' }, '62686.5'],
  [{ isCross: true, balance: '1943' }, '56367.6'],
  [{ isCross: true, balance: '1943', side: 'short' }, '63599.8'],
  [{ isCross: true, balance: '30000' }, 'never'],
  [{ leverage: 1 }, 'never'],
] as const)('calculates the liquidation price for %o: %s', (changes, price) => {
  expect(priceText(changes)).toBe(price);
});

test('accepts a trade only when all fields that the calculator needs are filled', () => {
  expect(isComplete('profit', trade)).toBe(true);
  expect(isComplete('target', trade)).toBe(false);
  expect(isComplete('liquidation', { ...trade, isCross: true })).toBe(false);
  expect(isComplete('liquidation', trade)).toBe(true);
});
