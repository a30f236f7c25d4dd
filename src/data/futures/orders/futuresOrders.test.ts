import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { reloadSymbols } from '@/data/markets';
import { type Action, restoreLookUp, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { SECOND } from '@/lib/dates';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { l10nTranslate } from '@/texts';
import { futuresAccountOf } from '../../../../sandbox/features/futures/FuturesAccount';
import { readForcedResponses } from '../../../../sandbox/http/readForcedResponses';
import { beginScenario } from '../../../../sandbox/scenarios';
import { accountFromOptions } from '../../../../sandbox/scenarios/accountFromOptions';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import { cancelAllFuturesOrdersAction, cancelFuturesOrderAction } from './cancelOrderActions';
import { OrderTypeCode, readFuturesOrder } from './FuturesOrder';
import { type FuturesOrderRequest, orderBody } from './FuturesOrderRequest';
import { isPlanned, isTarget, readFuturesTriggerOrder } from './FuturesTriggerOrder';
import { watchFuturesOrder } from './futuresOrderWatcher';
import { orderList, reloadFuturesOrders, triggerOrderList } from './openOrders';
import { placeFuturesOrderAction } from './placeFuturesOrderAction';
import { addOrderTargetsAction } from './targetActions';

vi.mock('@/navigation', async (load) => ({ ...(await load<object>()), push: vi.fn() }));

const ORDER: FuturesOrderRequest = {
  contractId: 1,
  marginMode: 'cross',
  leverage: 20,
  open: true,
  buy: true,
  type: 1,
  price: '60000',
  volume: '16',
};

test('reads an order that has only an ID, and takes only split mode 2 for a separate position', () => {
  const order = readFuturesOrder({ orderId: '1234567890123456789', mergeSplitMode: 0 });
  expect(order).toMatchObject({ side: null, open: null, mergeSplitMode: 'merged', contractId: 0 });
  expect(order.hasOrderId).toBe(true);
  expect(readFuturesOrder({ id: 1, mergeSplitMode: 2 })).toMatchObject({
    id: '1',
    hasOrderId: false,
    mergeSplitMode: 'separate',
  });
  const planned = { id: 2, triggerType: 3 };
  expect(readFuturesTriggerOrder(planned)).toMatchObject({ id: '2', hasOrderId: false });
  const withOrderId = readFuturesTriggerOrder({ ...planned, triggerOrderId: '3' });
  expect(withOrderId).toMatchObject({ id: '3', hasOrderId: true });
  expect(() => readFuturesTriggerOrder({ triggerType: 3 })).toThrow('an ID');
});

test.each([
  [{ orderId: 7 }, '7'],
  ['1234567890123456789', '1234567890123456789'],
  [7, '7'],
  [['7'], ''],
  [true, ''],
  [{}, ''],
  [null, ''],
])('treats an order as placed after the response %j, with the ID "%s"', (data, orderId) => {
  expect(placeFuturesOrderAction(ORDER).read(data)).toEqual({ orderId });
});

describe('request body of an order', () => {
  test('has the fields in the sequence that the exchange expects', () => {
    expect(
      JSON.stringify(orderBody({ ...ORDER, orderUnitType: 2, marginSource: 'PRINCIPAL_ONLY' })),
    ).toBe(
      '{"contractId":1,"positionType":1,"open":"OPEN","side":"BUY","leverageLevel":20,"price":60000,"volume":"16","marginSource":"PRINCIPAL_ONLY","orderUnit":1,"orderUnitType":2,"triggerPrice":null,"type":1,"isConditionOrder":false,"isOto":false,"takerProfitTrigger":null,"takerProfitPrice":0,"takerProfitType":2,"stopLossTrigger":null,"stopLossPrice":0,"stopLossType":2,"isCheckLiq":1}',
    );
  });

  test.each<[string, Partial<FuturesOrderRequest>, object]>([
    [
      'a stop loss for the whole order',
      { stopLoss: '59000' },
      { isOto: true, isBatch: 0, tpslVolume: undefined },
    ],
    [
      'a take profit for a part of the order',
      { takeProfit: '61000', targetVolume: 8 },
      { isOto: true, isBatch: 1, tpslVolume: 8 },
    ],
    [
      'an order that closes a position',
      { open: false, takeProfit: '61000', marginSource: 'PRINCIPAL_ONLY' },
      { isOto: true, isBatch: undefined, marginSource: undefined },
    ],
    [
      'a market order with a trigger price',
      { triggerPrice: '59000', type: 2, price: null },
      { triggerPrice: '59000', isConditionOrder: true, price: 0 },
    ],
  ])('contains the right fields for %s', (_, fields, members) => {
    const body = orderBody({ ...ORDER, ...fields }) as Record<string, unknown>;
    for (const [name, value] of Object.entries(members))
      expect([name, body[name]]).toEqual([name, value]);
  });
});

describe('with the sandbox exchange', () => {
  let server: TestExchange;

  beforeEach(async () => {
    for (const method of ['debug', 'warn', 'error'] as const) {
      vi.spyOn(console, method).mockImplementation(() => {});
    }
    server = await startTestExchange({ now: () => Date.now() });
    await connectTo(server);
    await signInTo(server);
    await post('/futures/api/user/margin_model_edit_v2', {
      body: { contractId: 1, marginModel: 1, mergeSplitFlag: 1 },
      read: anything,
    });
  });
  afterEach(() => server.close());

  const loseResponses = (path: string) =>
    fetch(`${server.url}/sandbox/scenario`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ name: 'lost answers', path }),
    });
  const placeOrder = (name: string, fields: Partial<FuturesOrderRequest> = {}) =>
    sendOnce({ key: name, ...placeFuturesOrderAction({ ...ORDER, price: '50000', ...fields }) });

  test('finds an open, planned or filled order after a missing response, and does not send it again', async () => {
    await loseResponses('/futures/api/order/order_create');
    const foundInRecords = { kind: 'placed', data: null };
    expect(await placeOrder('waiting')).toMatchObject(foundInRecords);
    expect(await placeOrder('planned', { triggerPrice: '45000' })).toMatchObject(foundInRecords);
    expect(await placeOrder('filled', { type: 2, price: null, volume: '960' })).toMatchObject(
      foundInRecords,
    );
    expect(await orderList.load()).toMatchObject([{ symbol: 'BTCUSDT', volume: '16' }]);
    const triggers = (await triggerOrderList.load()) ?? [];
    expect(triggers.map((trigger) => [isPlanned(trigger), isTarget(trigger)])).toEqual([
      [true, false],
    ]);
  });

  test('cancels orders of both kinds, even if the response is missing', async () => {
    await placeOrder('one');
    await placeOrder('two', { triggerPrice: '45000' });
    const [order] = (await orderList.load()) ?? [];
    await loseResponses('/futures/api/order/order_cancel_v2');
    if (order)
      expect(await sendOnce(cancelFuturesOrderAction(order))).toMatchObject({ kind: 'placed' });
    expect(await orderList.load()).toEqual([]);
    expect(await sendOnce(cancelAllFuturesOrdersAction(1))).toMatchObject({ kind: 'placed' });
    expect(await triggerOrderList.load()).toEqual([]);
  });

  /** Looks for an order like this one in the exchange's records. */
  const findInRecords = (fields: Partial<FuturesOrderRequest>) =>
    placeFuturesOrderAction({ ...ORDER, price: '50000', ...fields }).lookUp.find?.(anyTime);

  test('does not confuse a planned order with a limit order, or with one that has another trigger price', async () => {
    const planned = { triggerPrice: '45000' };
    await placeOrder('a plan', planned);
    expect(await findInRecords({})).toEqual([]);
    expect(await findInRecords(planned)).toHaveLength(1);
    await placeOrder('an order');
    expect(await findInRecords({})).toHaveLength(1);
    expect(await findInRecords(planned)).toHaveLength(1);
    expect(await findInRecords({ triggerPrice: '46000' })).toEqual([]);
  });

  test('reports an order as cancelled immediately only if it was never open', async () => {
    const postOnly = { type: OrderTypeCode.postOnly };
    const cancelledOrder = { ...postOnly, price: '200000' };
    await placeOrder('one that would be filled immediately', cancelledOrder);
    expect(await findInRecords(cancelledOrder)).toMatchObject({
      deviationText: l10nTranslate('trade_cancelledAtOnce'),
    });
    await placeOrder('one that stays open', postOnly);
    server.exchange().clock.advance(5 * SECOND);
    const [order] = await orderList.loadOrThrow();
    if (order) await sendOnce(cancelFuturesOrderAction(order));
    expect(await findInRecords(postOnly)).toEqual([order?.id]);
  });

  test('reports that the rest of a market order was cancelled', async () => {
    const atMarket = { type: OrderTypeCode.market, price: null, volume: '960' };
    await placeOrder('one at market', atMarket);
    const exchange = server.exchange();
    const order = futuresAccountOf(exchange, accountFromOptions(exchange, {})).orders.at(-1);
    if (!order) throw new Error('The order is missing');
    order.contracts = order.filled.plus(5);
    const deviationText = l10nTranslate('trade_restCancelledAtOnce');
    expect(await findInRecords(atMarket)).toEqual({ deviationText, found: [order.id] });
    // The stream isn't connected here, so this reads the order history.
    expect(await watchFuturesOrder({ ...ORDER, ...atMarket })?.stateOf(order.id)).toBe(
      'partlyFilled',
    );
  });

  test('distinguishes a stop loss at the mark price from one at the last price', async () => {
    await placeOrder('with a stop', { stopLoss: '45000' });
    const [order] = await orderList.loadOrThrow();
    if (!order) throw new Error('The order is missing');
    const stop = { kind: 'stopLoss', triggerPrice: '45000', price: null, volume: '16' } as const;
    const addStopAction = addOrderTargetsAction(order, [
      { ...stop, basis: 'mark', isForPart: false },
    ]);
    expect(await addStopAction.lookUp.find?.(anyTime)).toBe(false);
    expect(await sendOnce(addStopAction)).toMatchObject({ kind: 'placed' });
    expect(await addStopAction.lookUp.find?.(anyTime)).toBe(true);
  });

  test('does not report "cancel all" as successful while an order from right before the tap is open', async () => {
    await placeOrder('just before');
    const tappedAt = Date.now();
    const time = { start: new Date(tappedAt - 4000), end: new Date(tappedAt + 63_000) };
    expect(await cancelAllFuturesOrdersAction(1).lookUp.find?.(time)).toBe(false);
  });

  test('reports an order as filled or triggered if that happened before the cancellation', async () => {
    const unrecorded = cancelFuturesOrderAction(readFuturesOrder({ id: '7', contractId: 1 }));
    expect(await unrecorded.lookUp.find?.(anyTime)).toBe(false);
    await placeOrder('one that is filled');
    await placeOrder('one that fires', { triggerPrice: '45000', price: '40000' });
    const orders = [...(await orderList.loadOrThrow()), ...(await triggerOrderList.loadOrThrow())];
    const findAll = () =>
      Promise.all(orders.map((order) => cancelFuturesOrderAction(order).lookUp.find?.(anyTime)));
    expect(await findAll()).toEqual([false, false]);
    beginScenario(server.exchange(), 'price run', { symbol: 'BTCUSDT', price: '44000' });
    expect(await findAll()).toEqual([
      { deviationText: l10nTranslate('trade_filledBefore') },
      { deviationText: l10nTranslate('trade_triggeredBefore') },
    ]);
  });

  test('finds a cancelled order behind a hundred newer ones in the history', async () => {
    await placeOrder('the old one');
    const [order] = await orderList.loadOrThrow();
    if (!order) throw new Error('The order is missing');
    // These post-only orders would be filled immediately, so the exchange cancels them.
    const cancelledImmediately = { type: OrderTypeCode.postOnly, price: '90000' };
    await Promise.all(
      Array.from({ length: 100 }, (_, index) => placeOrder(`order ${index}`, cancelledImmediately)),
    );
    await sendOnce(cancelFuturesOrderAction(order));
    expect(await cancelFuturesOrderAction(order).lookUp.find?.(anyTime)).toBe(true);
    // A newer order would be on the first page or isn't recorded yet, so no other page is loaded.
    const fetchMock = vi.spyOn(globalThis, 'fetch');
    const later = { ...order, id: '7', ctime: server.exchange().now() + SECOND };
    expect(await cancelFuturesOrderAction(later).lookUp.find?.(anyTime)).toBe(false);
    expect(fetchMock.mock.calls.filter(([url]) => String(url).includes('history'))).toHaveLength(1);
    fetchMock.mockRestore();
  });

  test('finds the order of a cancellation that an earlier app version has stored', async () => {
    await placeOrder('a plain one');
    await placeOrder('a planned one', { triggerPrice: '45000', price: '40000' });
    const orders = [...(await orderList.loadOrThrow()), ...(await triggerOrderList.loadOrThrow())];
    expect(orders).toHaveLength(2);
    for (const order of orders) {
      await sendOnce(cancelFuturesOrderAction(order));
      const storedParameters = { id: order.id, contractId: order.contractId };
      const { find } = (await restoreLookUp('cancelledFuturesOrder', storedParameters)) ?? {};
      expect(await find?.(anyTime)).toBe(true);
    }
  });

  test('names the orders that were filled or triggered before "cancel all" took effect', async () => {
    await placeOrder('to be filled');
    await placeOrder('to fire', { triggerPrice: '45000', price: '40000' });
    await placeOrder('to be cancelled', { price: '30000' });
    await reloadSymbols('future');
    await reloadFuturesOrders();
    const { lookUp } = cancelAllFuturesOrdersAction();
    expect(await lookUp.find?.(anyTime)).toBe(false);
    beginScenario(server.exchange(), 'price run', { symbol: 'BTCUSDT', price: '44000' });
    await sendOnce(cancelAllFuturesOrdersAction());
    expect(await lookUp.find?.(anyTime)).toEqual({
      deviationText:
        '撤单前已成交（以 50,000 买入 0.0016 BTC）、撤单前已触发（以 40,000 买入 0.0016 BTC）',
    });
  });

  test('opens the list that contains the order', async () => {
    const planned = { triggerPrice: '45000' };
    await placeOrder('a listed plan', planned);
    const [plan] = await triggerOrderList.loadOrThrow();
    if (!plan) throw new Error('The planned order is missing');
    const openedPage = async (
      { lookUp }: Pick<Action<unknown>, 'lookUp'>,
      found: string[] = [],
    ) => {
      await lookUp.openRecords?.(found);
      return vi.mocked(push).mock.lastCall?.[1];
    };
    const planAction = placeFuturesOrderAction({ ...ORDER, ...planned });
    expect(await openedPage(planAction, [plan.id])).toEqual({ tab: 'current', orders: 'plan' });
    expect(await openedPage(placeFuturesOrderAction(ORDER))).toEqual({
      tab: 'current',
      orders: 'limitMarket',
    });
    // The order is still open. If the history were shown, users would think that it was cancelled.
    expect(await openedPage(cancelFuturesOrderAction(plan))).toEqual({
      tab: 'current',
      orders: 'plan',
    });
    await sendOnce(cancelFuturesOrderAction(plan));
    expect(await openedPage(cancelFuturesOrderAction(plan))).toEqual({
      tab: 'history',
      orders: 'plan',
    });
    expect(await openedPage(planAction, [plan.id])).toEqual({ tab: 'history', orders: 'plan' });
  });

  test('stops loading if the exchange repeats the same page, and lists each order once', async () => {
    const path = '/futures/api/order/current_order_list';
    const orders = Array.from({ length: 100 }, (_, index) => ({
      orderId: index + 1,
      symbol: 'BTC-USDT',
    }));
    const { conditions } = server.exchange();
    conditions.forcedResponses = readForcedResponses([
      { path, code: '0', data: { orderList: orders }, times: 9 },
    ]);
    expect(await orderList.load()).toHaveLength(100);
    expect(conditions.forcedResponses).toMatchObject([{ times: 7 }]);
  });

  test.each(['current_order_list', 'history_order_list'])(
    'does not report an order as missing while %s fails',
    async (path) => {
      const { fetch } = globalThis;
      vi.stubGlobal('fetch', (url: string, init: RequestInit) =>
        url.endsWith(path) ? Promise.reject(new TypeError('Connection failed')) : fetch(url, init),
      );
      await expect(findInRecords({})).rejects.toThrow();
      await expect(
        cancelFuturesOrderAction(readFuturesOrder({ id: '7', contractId: 1 })).lookUp.find?.(
          anyTime,
        ),
      ).rejects.toThrow();
    },
  );
});

test('reads numbers that are sent as strings, and ignores a stop loss that is switched off', () => {
  const common = { contractId: 12, symbol: 'BTC-USDT', open: 'OPEN', side: 'BUY', positionType: 1 };
  const otoOrder = {
    takerProfitTrigger: 61000,
    takerProfitStatus: true,
    stopLossStatus: false,
    stopLossTrigger: 0,
  };
  expect(
    readFuturesOrder({
      ...common,
      orderId: '5',
      type: 1,
      status: 1,
      volume: 16,
      ctime: '17',
      otoOrder,
    }),
  ).toMatchObject({
    id: '5',
    symbol: 'BTCUSDT',
    volume: '16',
    ctime: 17,
    otoOrder: { isBatch: false, takerProfitTrigger: '61000', stopLossTrigger: null },
  });
});
