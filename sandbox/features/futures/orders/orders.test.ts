/*
 * Tests futures orders from request to result against a running test exchange: placing, filling,
 * planning, cancelling and refusing them. One exchange serves all the tests, and it is reset to a
 * price of 60,000 before each, so no test depends on another. Tests place orders, move the price
 * or the clock, and then read orders, triggers, positions and balances back through the exchange.
 * The expected amounts rest on a starting balance of 3,000, a leverage of 20 and a contract of
 * 0.0001 coins.
 */
import { afterAll, beforeEach, describe, expect, test } from 'vitest';
import { startFuturesTestExchange } from '../testing';
import { OrderKind, OrderStatus } from './FuturesOrder';
import { TriggerKind } from './TriggerOrder';

const testExchange = await startFuturesTestExchange();
const { placeOrder, request } = testExchange;
beforeEach(() => {
  testExchange.reset();
  testExchange.setPrice(60_000);
});
afterAll(() => testExchange.server.close());

/**
 * Asks for a page of one order and relies on the history listing the latest order first.
 */
const lastOrder = async () =>
  (await request('order/history_order_list', { page: 1, limit: 1 })).data.orderList[0];

test('buys one contract less if a market order for the whole balance would otherwise fail', async () => {
  await testExchange.setMarginMode({ isIsolated: true });
  testExchange.setPrice(60_003);
  // 60,000 / (60,003 × 0.0001) is about 9,999.5 contracts. At 20x, 10,000 contracts would need
  // 3,000.15 of margin, more than the balance, while 9,999 need about 2,999.85.
  await placeOrder({ positionType: 2, type: OrderKind.market, volume: String(3000 * 20) });
  const [position] = await testExchange.positions();
  const { availableForOpen, walletBalance } = await testExchange.usdtAccount();
  expect(position).toMatchObject({ positionVolume: '9999', openAmount: walletBalance });
  expect(availableForOpen).toBe('0');
});

test('fills orders from the order book, and keeps or cancels the rest depending on their kind', async () => {
  // A buy limit under the market price finds no offer within its limit, so what happens to the
  // order depends on its kind alone.
  const belowMarket = { price: 59_990, volume: '100' };
  await placeOrder(belowMarket);
  await placeOrder({ ...belowMarket, type: OrderKind.ioc });
  expect(await lastOrder()).toMatchObject({
    type: OrderKind.ioc,
    status: OrderStatus.cancelled,
    dealVolume: '0',
  });
  // Ends before any fill, because the offers within the limit hold less than the whole order.
  await placeOrder({ ...belowMarket, type: OrderKind.fok });
  expect(await lastOrder()).toMatchObject({
    type: OrderKind.fok,
    status: OrderStatus.cancelled,
    dealVolume: '0',
  });
  // A buy above the market would trade at once, which a post-only order must not do, so it is
  // ended unfilled.
  await placeOrder({ price: 60_100, volume: '10', type: OrderKind.postOnly });
  expect(await lastOrder()).toMatchObject({
    type: OrderKind.postOnly,
    status: OrderStatus.cancelled,
    dealVolume: '0',
  });
  // The same price and volume as the post-only order, but here the matching offers cover all 10
  // contracts and the order fills completely.
  await placeOrder({ price: 60_100, volume: '10', type: OrderKind.fok });
  expect(await lastOrder()).toMatchObject({
    type: OrderKind.fok,
    status: OrderStatus.filled,
    dealVolume: '10',
  });
  // Of the five orders, just the first limit order may still be open.
  expect(await testExchange.openOrders()).toMatchObject([
    { type: OrderKind.limit, volume: '100', status: OrderStatus.open },
  ]);
});

test('places no second order when a request is repeated', async () => {
  const body = { contractId: 1, positionType: 1, open: 'OPEN', side: 'BUY', leverageLevel: 20 };
  // The body and the timestamp are the same on both calls, which makes the second a repeat of the
  // first. The token is read when the function is called, so declaring it further down works.
  const sendOrder = () =>
    request(
      'order/order_create',
      { ...body, price: 59_000, volume: '10', type: OrderKind.limit },
      { timestamp: '1', 'raduvaza-token': token },
    );
  const token = testExchange.server.signIn();
  // The second request is sent after the first has been answered, so this covers a later repeat
  // and not two requests at the same time.
  const [first, second] = [await sendOrder(), await sendOrder()];
  expect(second.data).toEqual(first.data);
  expect(await testExchange.openOrders()).toHaveLength(1);
});

test('reserves margin for a planned order until it fires or expires', async () => {
  await placeOrder({ price: 61_000, volume: '100', triggerPrice: '60500' });
  await placeOrder({ type: OrderKind.market, volume: '600', triggerPrice: '59000' });
  // The limit order reserves 100 × 0.0001 × 61,000 / 20 = 30.5 and the market order 600 / 20 = 30.
  expect(await testExchange.usdtAccount()).toMatchObject({ lockAmount: '60.5' });
  // Passes the trigger at 60,500 but stays under the limit of 61,000, so the order fires and can
  // fill at once. The other one waits for 59,000.
  testExchange.setPrice(60_510);
  expect(await testExchange.positions()).toMatchObject([{ positionVolume: '100' }]);
  expect(await testExchange.triggers()).toMatchObject([
    { triggerPrice: '59000', triggerType: TriggerKind.plannedBelow, type: OrderKind.market },
  ]);
  // Months count from zero, so 5 is June. The price is then set to the value it already had, which
  // leaves the passage of time as the reason for the trigger to go.
  testExchange.setTime(Date.UTC(2026, 5, 4));
  testExchange.setPrice(60_510);
  expect(await testExchange.triggers()).toEqual([]);
  expect(await testExchange.usdtAccount()).toMatchObject({ lockAmount: '0' });
});

test("passes an order's targets on to its position, and cancels them when the position is closed", async () => {
  await placeOrder({
    price: 59_900,
    volume: '90',
    isOto: true,
    isBatch: 0,
    takerProfitTrigger: '61000',
    stopLossTrigger: '59000',
  });
  const [{ orderId, otoOrder }] = await testExchange.openOrders();
  expect(otoOrder).toMatchObject({ takerProfitTrigger: '61000', stopLossTrigger: '59000' });
  // Names the order that carries the targets and picks out the take profit; the stop loss has to
  // survive, as the checks after the fill show.
  const takeProfitCancellation = {
    masterOrderId: orderId,
    isConditionOrder: true,
    triggerTypes: '2',
  };
  expect((await request('order/order_cancel_v2', takeProfitCancellation)).code).toBe('0');
  // Cancelling it again is not an error.
  expect((await request('order/order_cancel_v2', takeProfitCancellation)).code).toBe('0');

  // The price falls below the limit of 59,900, so the resting order fills. One pass of
  // fillReachedOrders fills 90 / 3 = 30 contracts, while the test expects the whole order to be
  // filled.
  testExchange.setPrice(59_890);
  const [position] = await testExchange.positions();
  expect(position).toMatchObject({ positionVolume: '90', triggerMaxPrice: '59000' });
  // Just the stop loss has reached the position. It sells, because it closes a long position.
  expect(await testExchange.triggers()).toMatchObject([
    {
      triggerType: TriggerKind.stopLoss,
      positionId: position.id,
      side: 'SELL',
      open: 'CLOSE',
      isBatch: 0,
    },
  ]);
  // Closing the last contracts of a position also ends its targets.
  await request('order/close_all_position', { contractId: 1, positionId: position.id });
  expect(await testExchange.triggers()).toEqual([]);
});

test('cancels one order, all orders of a contract, or all orders', async () => {
  const both = { isConditionOrder: true, isStandardOrder: true };
  // All three limits lie below the market, so the orders stay open. The planned order that follows
  // is listed among the triggers instead.
  for (const price of [59_000, 58_000, 57_000]) await placeOrder({ price, volume: '10' });
  await placeOrder({ price: 62_000, volume: '10', triggerPrice: '62000' });
  const [{ orderId }] = await testExchange.openOrders();
  // Covers both standard and planned orders unless the body says otherwise.
  const cancel = (body: object) => request('order/order_cancel_v2', { ...both, ...body });
  expect((await cancel({ orderId })).code).toBe('0');
  // An order that has already ended and an id that doesn't exist get different codes.
  expect((await cancel({ orderId })).code).toBe('31006');
  expect((await cancel({ orderId: '5' })).code).toBe('31005');
  expect(await testExchange.openOrders()).toHaveLength(2);
  // The orders belong to another contract, so both remaining ones must stay.
  await cancel({ contractId: 2 });
  expect(await testExchange.openOrders()).toHaveLength(2);
  // Without an order or a contract, the request cancels everything, including the planned order,
  // and releases the reserved margin.
  await cancel({});
  expect([await testExchange.openOrders(), await testExchange.triggers()]).toEqual([[], []]);
  expect(await testExchange.usdtAccount()).toMatchObject({
    lockAmount: '0',
    availableForOpen: '3000',
  });
});

const BUY_WITH_TARGET = { price: 59_000, volume: '10', isOto: true };

describe('refuses', () => {
  // Each row holds a description, the order's body and the expected code. In the first row, 10,200
  // × 0.0001 × 59,000 / 20 = 3,009 of margin exceeds the balance of 3,000. The market order worth
  // 2 is too small because one contract is worth about 6.
  test.each([
    [
      'an order that needs more margin than is available',
      { price: 59_000, volume: '10200' },
      '10001',
    ],
    ['a price with too many decimals', { price: 59_000.001, volume: '10' }, '31002'],
    ['half a contract', { price: 59_000, volume: '1.5' }, '31002'],
    ['an order worth less than one contract', { type: OrderKind.market, volume: '2' }, '32003'],
    ['a price far from the market price', { price: 5, volume: '10' }, '31004'],
    [
      'a leverage that differs from the setting',
      { price: 59_000, volume: '10', leverageLevel: 10 },
      '32007',
    ],
    [
      'a margin mode that differs from the setting',
      { price: 59_000, volume: '10', positionType: 2 },
      '32007',
    ],
    [
      'a take profit below the limit price of a buy order',
      { ...BUY_WITH_TARGET, takerProfitTrigger: '58000' },
      '32013',
    ],
    [
      'a stop loss above the limit price of a buy order',
      { ...BUY_WITH_TARGET, stopLossTrigger: '59500' },
      '32013',
    ],
    [
      'a stop loss above the market price, even if the limit price of the buy order is higher',
      { ...BUY_WITH_TARGET, price: 61_000, stopLossTrigger: '60500' },
      '32013',
    ],
    [
      'a take profit above the market price for a sell order',
      {
        type: OrderKind.market,
        volume: '600',
        side: 'SELL',
        isOto: true,
        takerProfitTrigger: '61000',
      },
      '32013',
    ],
    [
      'an order that closes a position that does not exist',
      { open: 'CLOSE', type: OrderKind.market, volume: '10' },
      '32006',
    ],
    ['a contract that is not trading yet', { contractId: 42, price: 1, volume: '10' }, '31001'],
  ])('%s', async (_what, body, code) => {
    expect(await placeOrder(body)).toMatchObject({ code, succ: false });
    // A refusal must leave no trace: no open order, no reserved margin and an unchanged balance.
    expect(await testExchange.openOrders()).toEqual([]);
    expect(await testExchange.usdtAccount()).toMatchObject({
      walletBalance: '3000',
      lockAmount: '0',
    });
  });
});
