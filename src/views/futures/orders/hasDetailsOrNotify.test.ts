import { expect, test } from 'vitest';
import type { FuturesOrderBase } from '@/data/futures/orders';
import { hasDetailsOrNotify } from './hasDetailsOrNotify';

test("refuses to change an order if the exchange hasn't sent the required details", () => {
  const order = { hasOrderId: true, contractId: 1, open: 'OPEN', side: null } as FuturesOrderBase;
  expect(hasDetailsOrNotify(order)).toBe(true);
  expect(hasDetailsOrNotify(order, 'open')).toBe(true);
  expect(hasDetailsOrNotify(order, 'side')).toBe(false);
  expect(hasDetailsOrNotify({ ...order, contractId: 0 })).toBe(false);
  expect(hasDetailsOrNotify({ ...order, hasOrderId: false })).toBe(false);
});
