import { expect, test } from 'vitest';
import { closedContractsToCoins, closedPositionReturn } from './closedPositionReturn';

const POSITION = {
  roi: null,
  historyRealizedAmount: '12',
  volume: '100',
  multiplier: '0.01',
  openEndPrice: '500',
  leverageLevel: 5,
  tradeFee: '-1',
};

test('calculates the return on the margin after fees, unless the exchange sends it', () => {
  expect(closedPositionReturn(POSITION)?.toFixed(4)).toBe('0.1212');
  expect(closedPositionReturn({ ...POSITION, roi: '8.5' })?.toFixed()).toBe('0.085');
});

test('returns neither coins nor a return if the contract size is unknown', () => {
  const position = { ...POSITION, multiplier: null };
  expect(closedContractsToCoins(position, '100')).toBeNull();
  expect(closedPositionReturn(position)).toBeNull();
});
