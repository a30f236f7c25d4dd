import { afterAll, beforeEach, describe, expect, test } from 'vitest';
import { startTradingDay } from '../testing';

const day = await startTradingDay();
const { order, ask } = day;
beforeEach(() => {
  day.reset();
  day.price(60_000);
});
afterAll(() => day.server.close());

const lastOrder = async () =>
  (await ask('order/history_order_list', { page: 1, limit: 1 })).data.orderList[0];

test('an order at market for all there is takes a contract less rather than fail', async () => {
  await day.setMode(2);
  day.price(60_003);
  await order({ positionType: 2, type: 2, volume: String(3000 * 20) });
  const [position] = await day.positions();
  const { availableForOpen, walletBalance } = await day.money();
  expect(position).toMatchObject({ positionVolume: '9999', openAmount: walletBalance });
  expect(availableForOpen).toBe('0');
});

test('the book takes an order in parts, and what is left waits or not as its kind says', async () => {
  const waiting = { price: 59_990, volume: '100' };
  await order(waiting);
  await order({ ...waiting, type: 3 });
  expect(await lastOrder()).toMatchObject({ type: 3, status: 4, dealVolume: '0' });
  await order({ ...waiting, type: 4 });
  expect(await lastOrder()).toMatchObject({ type: 4, status: 4, dealVolume: '0' });
  await order({ price: 60_100, volume: '10', type: 5 });
  expect(await lastOrder()).toMatchObject({ type: 5, status: 4, dealVolume: '0' });
  await order({ price: 60_100, volume: '10', type: 4 });
  expect(await lastOrder()).toMatchObject({ type: 4, status: 2, dealVolume: '10' });
  expect(await day.openOrders()).toMatchObject([{ type: 1, volume: '100', status: 1 }]);
});

test('a repeated request places no second order', async () => {
  const body = { contractId: 1, positionType: 1, open: 'OPEN', side: 'BUY', leverageLevel: 20 };
  const request = () =>
    ask(
      'order/order_create',
      { ...body, price: 59_000, volume: '10', type: 1 },
      { timestamp: '1', 'raduvaza-token': token },
    );
  const token = day.server.signIn();
  const [first, second] = [await request(), await request()];
  expect(second.data).toEqual(first.data);
  expect(await day.openOrders()).toHaveLength(1);
});

test('a planned order holds its margin, then fires at its price or expires', async () => {
  await order({ price: 61_000, volume: '100', triggerPrice: '60500' });
  await order({ type: 2, volume: '600', triggerPrice: '59000' });
  expect(await day.money()).toMatchObject({ lockAmount: '60.5' });
  day.price(60_510);
  expect(await day.positions()).toMatchObject([{ positionVolume: '100' }]);
  expect(await day.triggers()).toMatchObject([{ triggerPrice: '59000', triggerType: 4, type: 2 }]);
  day.setTime(Date.UTC(2026, 5, 4));
  day.price(60_510);
  expect(await day.triggers()).toEqual([]);
  expect(await day.money()).toMatchObject({ lockAmount: '0' });
});

test("an order's targets go over to its position and end with it", async () => {
  await order({
    price: 59_900,
    volume: '90',
    isOto: true,
    isBatch: 0,
    takerProfitTrigger: '61000',
    stopLossTrigger: '59000',
  });
  const [{ orderId, otoOrder }] = await day.openOrders();
  expect(otoOrder).toMatchObject({ takerProfitTrigger: '61000', stopLossTrigger: '59000' });
  const remove = { masterOrderId: orderId, isConditionOrder: true, triggerTypes: '2' };
  expect((await ask('order/order_cancel_v2', remove)).code).toBe('0');
  expect((await ask('order/order_cancel_v2', remove)).code).toBe('0');

  day.price(59_890);
  const [position] = await day.positions();
  expect(position).toMatchObject({ positionVolume: '90', triggerMaxPrice: '59000' });
  expect(await day.triggers()).toMatchObject([
    { triggerType: 1, positionId: position.id, side: 'SELL', open: 'CLOSE', isBatch: 0 },
  ]);
  await ask('order/close_all_position', { contractId: 1, positionId: position.id });
  expect(await day.triggers()).toEqual([]);
});

test('one cancel takes one order, all of a contract, or all', async () => {
  const both = { isConditionOrder: true, isStandardOrder: true };
  for (const price of [59_000, 58_000, 57_000]) await order({ price, volume: '10' });
  await order({ price: 62_000, volume: '10', triggerPrice: '62000' });
  const [{ orderId }] = await day.openOrders();
  const cancel = (body: object) => ask('order/order_cancel_v2', { ...both, ...body });
  expect((await cancel({ orderId })).code).toBe('0');
  expect((await cancel({ orderId })).code).toBe('31006');
  expect((await cancel({ orderId: '5' })).code).toBe('31005');
  expect(await day.openOrders()).toHaveLength(2);
  await cancel({ contractId: 2 });
  expect(await day.openOrders()).toHaveLength(2);
  await cancel({});
  expect([await day.openOrders(), await day.triggers()]).toEqual([[], []]);
  expect(await day.money()).toMatchObject({ lockAmount: '0', availableForOpen: '3000' });
});

const TO_BUY = { price: 59_000, volume: '10', isOto: true };

describe('refuses', () => {
  test.each([
    ['more than there is margin for', { price: 59_000, volume: '10200' }, '10001'],
    ['a price with too many decimals', { price: 59_000.001, volume: '10' }, '31002'],
    ['half a contract', { price: 59_000, volume: '1.5' }, '31002'],
    ['a value below one contract', { type: 2, volume: '2' }, '32003'],
    ['a price far from the market', { price: 5, volume: '10' }, '31004'],
    ['other leverage than is set', { price: 59_000, volume: '10', leverageLevel: 10 }, '32007'],
    ['another margin mode than is set', { price: 59_000, volume: '10', positionType: 2 }, '32007'],
    ['a gain below the price to buy at', { ...TO_BUY, takerProfitTrigger: '58000' }, '32013'],
    ['a stop above the price to buy at', { ...TO_BUY, stopLossTrigger: '59500' }, '32013'],
    [
      'a stop above the market, for a limit beyond it',
      { ...TO_BUY, price: 61_000, stopLossTrigger: '60500' },
      '32013',
    ],
    [
      'a gain above the market to sell at',
      { type: 2, volume: '600', side: 'SELL', isOto: true, takerProfitTrigger: '61000' },
      '32013',
    ],
    ['closing without a position', { open: 'CLOSE', type: 2, volume: '10' }, '32006'],
    ['a contract that is not open yet', { contractId: 42, price: 1, volume: '10' }, '31001'],
  ])('%s', async (_what, body, code) => {
    expect(await order(body)).toMatchObject({ code, succ: false });
    expect(await day.openOrders()).toEqual([]);
    expect(await day.money()).toMatchObject({ walletBalance: '3000', lockAmount: '0' });
  });
});
