import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { whyTargetsRefused } from './whyTargetsRefused';

const LAST = new Decimal(60_000);

test.each<[string, boolean, number, { takeProfit?: string; stopLoss?: string }, boolean]>([
  ['a long position’s gain', true, 60_000, { takeProfit: '61000', stopLoss: '59000' }, true],
  ['a long position’s gain below its price', true, 60_000, { takeProfit: '59000' }, false],
  ['a short position’s gain above its price', false, 60_000, { takeProfit: '61000' }, false],
  ['a short position’s loss below its price', false, 60_000, { stopLoss: '59000' }, false],
  ['a gain between a waiting order and the market', true, 55_000, { takeProfit: '57000' }, true],
  ['a stop between a waiting order and the market', true, 55_000, { stopLoss: '57000' }, false],
  ['a gain below a limit that the market beats', true, 65_000, { takeProfit: '61000' }, true],
  ['a stop that the market has passed', true, 60_000, { stopLoss: '60000' }, false],
  ['no target', true, 60_000, {}, true],
])('%s', (_, buys, price, targets, isTaken) => {
  const plan = { buys, side: buys ? 'long' : 'short', price: new Decimal(price) } as const;
  expect(whyTargetsRefused(targets, plan, LAST) === null).toBe(isTaken);
});
