/*
 * Tests how refusals are matched to the positions that were to be redeemed, including refusals
 * that carry only a product name.
 */
import { expect, test } from 'vitest';
import type { EarnPosition } from '@/data/earn';
import { readPosition } from '@/data/earn/EarnPosition';
import { Decimal } from '@/lib/decimal';
import { outcomeOfSeveral } from './outcomeOfSeveral';

/**
 * Each position holds 100, more than the amounts used below.
 */
const wanted = (positionId: string, productName: string, amount: number) => ({
  position: readPosition({
    positionId,
    productName,
    symbol: 'USDT',
    totalAmount: 100,
  }) as EarnPosition,
  amount: new Decimal(amount),
});
/**
 * Has neither ID nor product name by default, so a test names just the field by which the position
 * is to be found.
 */
const refusal = (told: object) => ({
  positionId: '',
  productName: '',
  redeemAmount: null,
  status: 'FAILED' as const,
  errorMessage: 'Locked',
  ...told,
});

test('a refusal without the id of a position is told by its product, and its money hasn’t arrived', () => {
  // Two positions share a product name, so the name alone doesn't identify one.
  const several = [
    wanted('1', 'Flexible', 10),
    wanted('2', '7 days', 20),
    wanted('3', '7 days', 30),
  ];
  const told = { productName: '7 days', redeemAmount: '30.00' };
  expect(outcomeOfSeveral(several, [refusal(told)])).toMatchObject({
    status: 'partialFailed',
    arrived: [{ amount: '10.00' }, { amount: '20.00' }],
    refused: [{ name: '7 days', reason: 'Locked' }],
  });
  // One refusal for each position. A match is taken out of the candidates, so the second "7 days"
  // finds the other position.
  const all = [{ positionId: '1' }, { productName: '7 days' }, { productName: '7 days' }];
  expect(outcomeOfSeveral(several, all.map(refusal))).toMatchObject({
    status: 'failed',
    arrived: [],
  });
});
