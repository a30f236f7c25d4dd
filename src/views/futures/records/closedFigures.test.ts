import { expect, test } from 'vitest';
import { closedCoins, returnOfClosed } from './closedFigures';

const POSITION = {
  roi: null,
  historyRealizedAmount: '12',
  volume: '100',
  multiplier: '0.01',
  openEndPrice: '500',
  leverageLevel: 5,
  tradeFee: '-1',
};

test('a closed position tells its return on the margin, less the fees', () => {
  expect(returnOfClosed(POSITION)?.toFixed(4)).toBe('0.1212');
  expect(returnOfClosed({ ...POSITION, roi: '8.5' })?.toFixed()).toBe('0.085');
});

test('without the size of a contract neither coins nor return are known', () => {
  const position = { ...POSITION, multiplier: null };
  expect(closedCoins(position, '100')).toBeNull();
  expect(returnOfClosed(position)).toBeNull();
});
