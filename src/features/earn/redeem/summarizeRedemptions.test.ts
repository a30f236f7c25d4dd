/*
 * Tests the summary of redeeming several positions at once. The same three positions are combined
 * with different results, and the expectations cover the status, the redeemed amounts and the
 * refused positions.
 */
import { expect, test } from 'vitest';
import type { EarnPosition } from '@/data/earn';
import { readPosition } from '@/data/earn/EarnPosition';
import { Decimal } from '@/lib/decimal';
import { summarizeRedemptions } from './summarizeRedemptions';

const redemptionOf = (positionId: string, productName: string, amount: number) => ({
  position: readPosition({
    positionId,
    productName,
    symbol: 'USDT',
    totalAmount: 100,
  }) as EarnPosition,
  amount: new Decimal(amount),
});
/**
 * A refusal that names no position by default. `fields` comes last in the spread, so it overrides
 * these values.
 */
const refusal = (fields: object) => ({
  positionId: '',
  productName: '',
  redeemAmount: null,
  status: 'FAILED' as const,
  errorMessage: 'Locked',
  ...fields,
});

/**
 * The last two have the same product name and differ in ID and amount.
 */
const several = [
  redemptionOf('1', 'Flexible', 10),
  redemptionOf('2', '7 days', 20),
  redemptionOf('3', '7 days', 30),
];
/**
 * Reuses the refusal for its shape and changes the status, so it still carries an error message.
 */
const success = { ...refusal({ positionId: '1' }), status: 'SUCCESS' as const };

test('lists only the refused positions, found by product name if the exchange sends no ID', () => {
  const refused = refusal({ productName: '7 days', redeemAmount: '30.00' });
  expect(summarizeRedemptions(several, [success, refused])).toMatchObject({
    status: 'partialFailed',
    arrived: [],
    refused: [{ name: '7 days', reason: 'Locked' }],
  });
  // Without the success the status is expected to be 'failed', though only one of three positions
  // has a result.
  expect(summarizeRedemptions(several, [refused])).toMatchObject({ status: 'failed', arrived: [] });
});

test('counts every position as redeemed if none was refused, even if the response omits some', () => {
  // Positions 2 and 3 have no result here, yet their amounts are expected as well.
  expect(summarizeRedemptions(several, [success])).toMatchObject({
    status: 'success',
    arrived: [{ amount: '10.00' }, { amount: '20.00' }, { amount: '30.00' }],
  });
});
