import { expect, test } from 'vitest';
import type { FuturesOrderBase } from '@/data/futures/orders';
import { isNamedOrTell } from './isNamedOrTell';

test('an order is changed only where the exchange has said what that needs', () => {
  const order = { isNamed: true, contractId: 1, open: 'OPEN', side: null } as FuturesOrderBase;
  expect(isNamedOrTell(order)).toBe(true);
  expect(isNamedOrTell(order, 'open')).toBe(true);
  expect(isNamedOrTell(order, 'side')).toBe(false);
  expect(isNamedOrTell({ ...order, contractId: 0 })).toBe(false);
  expect(isNamedOrTell({ ...order, isNamed: false })).toBe(false);
});
