/*
 * Runs `findOrderTargetProblem` through a table of orders against one fixed last price. The cases
 * cover both sides of the market, and limit prices on either side of the last price.
 */
import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { findOrderTargetProblem } from './findOrderTargetProblem';

const LAST_PRICE = new Decimal(60_000);

// Columns: test name, whether the order buys, its limit price, its targets, and whether they are
// accepted. A buy order at 65,000 is expected to be filled at the better 60,000, so a take profit
// of 61,000 is still above the entry.
test.each<[string, boolean, number, { takeProfit?: string; stopLoss?: string }, boolean]>([
  [
    'accepts targets on the right sides of the price',
    true,
    60_000,
    { takeProfit: '61000', stopLoss: '59000' },
    true,
  ],
  [
    'refuses a take profit below the price of a long position',
    true,
    60_000,
    { takeProfit: '59000' },
    false,
  ],
  [
    'refuses a take profit above the price of a short position',
    false,
    60_000,
    { takeProfit: '61000' },
    false,
  ],
  [
    'refuses a stop loss below the price of a short position',
    false,
    60_000,
    { stopLoss: '59000' },
    false,
  ],
  [
    'accepts a take profit between the limit price and the last price',
    true,
    55_000,
    { takeProfit: '57000' },
    true,
  ],
  [
    'refuses a stop loss between the limit price and the last price',
    true,
    55_000,
    { stopLoss: '57000' },
    false,
  ],
  [
    'accepts a take profit below the limit price if the last price is better',
    true,
    65_000,
    { takeProfit: '61000' },
    true,
  ],
  ['refuses a stop loss at the last price', true, 60_000, { stopLoss: '60000' }, false],
  ['accepts an order without targets', true, 60_000, {}, true],
])('%s', (_, buys, price, targets, isAccepted) => {
  const order = { buys, side: buys ? 'long' : 'short', price: new Decimal(price) } as const;
  // Compares only with null, so the wording of a refusal isn't tested.
  expect(findOrderTargetProblem(targets, order, LAST_PRICE) === null).toBe(isAccepted);
});
