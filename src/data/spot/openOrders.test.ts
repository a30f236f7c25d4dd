import { expect, test } from 'vitest';
import { mergeOrderPush } from './openOrders';
import { readSpotOrder } from './SpotOrder';

const sent = (id: string, fields = {}) => ({ id, symbol: 'BTC/USDT', side: 'BUY', ...fields });
const A = readSpotOrder(sent('a', { volume: '2', dealVolume: '0.5' }));
const B = readSpotOrder(sent('b'));
const done = { order: { id: 'b' } };

test.each([
  ['nothing: there are none', {}, []],
  ['a list', { orderList: [sent('c'), null] }, ['c']],
  [
    'a list and a new order',
    { orderList: [sent('a'), sent('b')], open: sent('c') },
    ['c', 'a', 'b'],
  ],
  [
    'a list with an order that can’t be read',
    { orderList: [sent('a'), sent('b', { side: 'SIDEWAYS' })] },
    ['a'],
  ],
  ['a new order', { open: sent('c') }, ['c', 'a', 'b']],
  ['a changed order', { open: sent('b') }, ['a', 'b']],
  ['a finished order', { done }, ['a']],
  ['an order filled at once', { open: sent('b'), trade: { id: 'b', volume: '1' }, done }, ['a']],
  ['a fill of an unknown order', { trade: { id: 'x', volume: '1' } }, ['a', 'b']],
])('a push with %s', (_, tick, ids) => {
  expect(mergeOrderPush([A, B], tick)?.map(({ id }) => id)).toEqual(ids);
});

test('while the orders aren’t known, only a whole list makes them known', () => {
  expect(mergeOrderPush(undefined, { open: sent('c') })).toBeNull();
  expect(mergeOrderPush(undefined, { trade: { id: 'a', volume: '1' } })).toBeNull();
  expect(mergeOrderPush(undefined, { orderList: [sent('a')], open: sent('c') })).toHaveLength(2);
  expect(mergeOrderPush(undefined, {})).toEqual([]);
});

test('a fill changes what has been filled and nothing else', () => {
  expect(mergeOrderPush([A, B], { trade: { id: 'a', volume: '1.5' } })).toEqual([
    { ...A, dealVolume: '1.5' },
    B,
  ]);
});

test('requests and streams are read alike', () => {
  const order = { symbol: 'STETHUSDT', ctime: 17, avgPrice: '5', dealVolume: '1', status: 2 };
  const told = readSpotOrder(
    sent('a', { symbol: 'stETH/USDT', ctime: '17', avgPrice: '5', dealVolume: 1, status: '2' }),
  );
  expect(told).toMatchObject(order);
  expect(
    readSpotOrder(
      sent('a', {
        symbol: 'STETHUSDT',
        time_long: 17.9,
        avg_price: '5',
        deal_volume: '1',
        status: 2,
        status_text: 'Filled',
      }),
    ),
  ).toEqual(told);
  expect(readSpotOrder(sent('a'))).toMatchObject({ ctime: 0, status: 0, price: null, type: null });
  expect(() => mergeOrderPush([A], { done: {} })).toThrow();
});
