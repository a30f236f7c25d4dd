import { expect, test } from 'vitest';
import { mergeOrderPush } from './openOrders';
import { readSpotOrder } from './SpotOrder';

const orderRecord = (id: string, fields = {}) => ({
  id,
  symbol: 'BTC/USDT',
  side: 'BUY',
  ...fields,
});
const A = readSpotOrder(orderRecord('a', { volume: '2', dealVolume: '0.5' }));
const B = readSpotOrder(orderRecord('b'));
const done = { order: { id: 'b' } };

test.each([
  ['no fields, which means no open orders', {}, []],
  ['a list', { orderList: [orderRecord('c'), null] }, ['c']],
  [
    'a list and a new order',
    { orderList: [orderRecord('a'), orderRecord('b')], open: orderRecord('c') },
    ['c', 'a', 'b'],
  ],
  [
    'a list with an order that can’t be read',
    { orderList: [orderRecord('a'), orderRecord('b', { side: 'SIDEWAYS' })] },
    ['a'],
  ],
  ['a new order', { open: orderRecord('c') }, ['c', 'a', 'b']],
  ['a changed order', { open: orderRecord('b') }, ['a', 'b']],
  ['a finished order', { done }, ['a']],
  [
    'an order that was filled immediately',
    { open: orderRecord('b'), trade: { id: 'b', volume: '1' }, done },
    ['a'],
  ],
  ['a fill of an unknown order', { trade: { id: 'x', volume: '1' } }, ['a', 'b']],
])('applies a stream message with %s', (_, tick, ids) => {
  expect(mergeOrderPush([A, B], tick)?.map(({ id }) => id)).toEqual(ids);
});

test('accepts only a whole list while the open orders are unknown', () => {
  expect(mergeOrderPush(undefined, { open: orderRecord('c') })).toBeNull();
  expect(mergeOrderPush(undefined, { trade: { id: 'a', volume: '1' } })).toBeNull();
  expect(
    mergeOrderPush(undefined, { orderList: [orderRecord('a')], open: orderRecord('c') }),
  ).toHaveLength(2);
  expect(mergeOrderPush(undefined, {})).toEqual([]);
});

test('changes only the filled volume after a fill', () => {
  expect(mergeOrderPush([A, B], { trade: { id: 'a', volume: '1.5' } })).toEqual([
    { ...A, dealVolume: '1.5' },
    B,
  ]);
});

test('reads the same order from a response and from a stream message', () => {
  const order = { symbol: 'STETHUSDT', ctime: 17, avgPrice: '5', dealVolume: '1', status: 2 };
  const fromStream = readSpotOrder(
    orderRecord('a', {
      symbol: 'stETH/USDT',
      ctime: '17',
      avgPrice: '5',
      dealVolume: 1,
      status: '2',
    }),
  );
  expect(fromStream).toMatchObject(order);
  expect(
    readSpotOrder(
      orderRecord('a', {
        symbol: 'STETHUSDT',
        time_long: 17.9,
        avg_price: '5',
        deal_volume: '1',
        status: 2,
        status_text: 'Filled',
      }),
    ),
  ).toEqual(fromStream);
  expect(readSpotOrder(orderRecord('a'))).toMatchObject({
    ctime: 0,
    status: 0,
    price: null,
    type: null,
  });
  expect(() => mergeOrderPush([A], { done: {} })).toThrow();
});
