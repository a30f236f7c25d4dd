import { expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import { readFuturesOrder, readFuturesTriggerOrder } from '@/data/futures/orders';
import { changeOf, entryOf, isChanged, partOf, percentOf } from './orderEntry';

const contract = { symbol: 'BTCUSDT', multiplier: '0.001' } as Contract;

const sent = {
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
const order = readFuturesOrder(sent);
const plan = (changes = {}) =>
  readFuturesTriggerOrder({
    ...sent,
    triggerOrderId: '2',
    triggerType: 3,
    triggerPrice: '60000',
    ...changes,
  });

test('an order comes as it is, and only a change of it can be confirmed', () => {
  const entry = entryOf(order, contract);
  expect(entry).toMatchObject({ price: '60000.5', quantity: '0.8', atMarket: false });
  expect(isChanged({ ...entry, quantity: '0.7' }, entry)).toBe(true);
  expect(isChanged({ ...entry, quantity: '0.8' }, entry)).toBe(false);
  expect(partOf(entry.quantity, 25, contract)).toBe('0.2');
  expect(partOf('0.003', 50, contract)).toBe('0.001');
  expect(partOf('0.003', 0, contract)).toBe('');
  expect(percentOf('5', '0.8')).toBe(100);
});

test('at market a planned order is entered in coins, and sent by its value', () => {
  const atMarket = plan({ type: 2, price: '0', volume: '960' });
  const entry = entryOf(atMarket, contract);
  expect(entry).toEqual({ triggerPrice: '60000', price: '', atMarket: true, quantity: '0.016' });
  expect(changeOf(atMarket, { ...entry, quantity: '0.0105' }, contract)).toEqual({
    price: null,
    triggerPrice: '60000',
    volume: '600',
  });
  const closing = plan({ type: 2, price: '0', volume: '16', open: 'CLOSE' });
  expect(entryOf(closing, contract).quantity).toBe('0.016');
  expect(changeOf(closing, entryOf(closing, contract), contract)).toMatchObject({ volume: '16' });
});

test('without a price a plan waits for the market, whatever it is called: its contracts are read as such', () => {
  const entry = entryOf(plan({ price: '0', volume: '16' }), contract);
  expect(entry).toMatchObject({ price: '', atMarket: true, quantity: '0.016' });
});

test.each([
  [{ triggerPrice: '' }, 'trade_enterTriggerPrice'],
  [{ price: '0' }, 'trade_enterPrice'],
  [{ quantity: '0.0009' }, 'trade_enterCount'],
])('%o is not sent', (changes, problem) => {
  const entry = { ...entryOf(plan(), contract), ...changes };
  expect(changeOf(plan(), entry, contract)).toBe(problem);
});
