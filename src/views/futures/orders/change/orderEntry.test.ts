import { expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import { readFuturesOrder, readFuturesTriggerOrder } from '@/data/futures/orders';
import {
  hasEntryChanged,
  orderEntryOf,
  percentOfQuantity,
  quantityAtPercent,
  toOrderChange,
} from './orderEntry';

const contract = { symbol: 'BTCUSDT', multiplier: '0.001' } as Contract;

const record = {
  id: '1',
  contractId: 1,
  symbol: 'BTC-USDT',
  open: 'OPEN',
  side: 'BUY',
  positionType: 1,
  type: 1,
  price: '60000.5',
  volume: '800',
};
const order = readFuturesOrder(record);
const plannedOrder = (changes = {}) =>
  readFuturesTriggerOrder({
    ...record,
    triggerOrderId: '2',
    triggerType: 3,
    triggerPrice: '60000',
    ...changes,
  });

test('starts with the current values of the order, detects changes, and converts percentages of the quantity', () => {
  const entry = orderEntryOf(order, contract);
  expect(entry).toMatchObject({ price: '60000.5', quantity: '0.8', atMarket: false });
  expect(hasEntryChanged({ ...entry, quantity: '0.7' }, entry)).toBe(true);
  expect(hasEntryChanged({ ...entry, quantity: '0.8' }, entry)).toBe(false);
  expect(quantityAtPercent(entry.quantity, 25, contract)).toBe('0.2');
  expect(quantityAtPercent('0.003', 50, contract)).toBe('0.001');
  expect(quantityAtPercent('0.003', 0, contract)).toBe('');
  expect(percentOfQuantity('5', '0.8')).toBe(100);
});

test('shows a planned market order in coins, and sends its value', () => {
  const marketOrder = plannedOrder({ type: 2, price: '0', volume: '960' });
  const entry = orderEntryOf(marketOrder, contract);
  expect(entry).toEqual({ triggerPrice: '60000', price: '', atMarket: true, quantity: '0.016' });
  expect(toOrderChange(marketOrder, { ...entry, quantity: '0.0105' }, contract)).toEqual({
    price: null,
    triggerPrice: '60000',
    volume: '600',
  });
  const closingOrder = plannedOrder({ type: 2, price: '0', volume: '16', open: 'CLOSE' });
  expect(orderEntryOf(closingOrder, contract).quantity).toBe('0.016');
  expect(toOrderChange(closingOrder, orderEntryOf(closingOrder, contract), contract)).toMatchObject(
    {
      volume: '16',
    },
  );
});

test('treats a planned order without a price as a market order, and reads its volume in contracts', () => {
  const entry = orderEntryOf(plannedOrder({ price: '0', volume: '16' }), contract);
  expect(entry).toMatchObject({ price: '', atMarket: true, quantity: '0.016' });
});

test.each([
  [{ triggerPrice: '' }, 'trade_enterTriggerPrice'],
  [{ price: '0' }, 'trade_enterPrice'],
  [{ quantity: '0.0009' }, 'trade_enterCount'],
])('refuses an entry with %o', (changes, problem) => {
  const entry = { ...orderEntryOf(plannedOrder(), contract), ...changes };
  expect(toOrderChange(plannedOrder(), entry, contract)).toBe(problem);
});
