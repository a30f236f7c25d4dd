import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { reloadSymbols } from '@/data/markets';
import { type Action, lookUpAgain, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { SECOND } from '@/lib/dates';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { l10nTranslate } from '@/texts';
import { deskOf } from '../../../../sandbox/features/futures/Desk';
import { readForcedAnswers } from '../../../../sandbox/http/readForcedAnswers';
import { beginScenario } from '../../../../sandbox/scenarios';
import { accountIn } from '../../../../sandbox/scenarios/accountIn';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import { cancellingAll, cancellingOf } from './cancelOrders';
import { OrderCode, readFuturesOrder } from './FuturesOrder';
import { type FuturesOrderRequest, orderBody } from './FuturesOrderRequest';
import { isPlanned, isTarget, readFuturesTriggerOrder } from './FuturesTriggerOrder';
import { futuresOrderNews } from './news';
import { orderList, reloadFuturesOrders, triggerOrderList } from './openOrders';
import { placingOf } from './placingOf';
import { attachingTargets } from './targets';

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

test('an order is there whatever is missing; only 2 makes its position a separate one', () => {
  const order = readFuturesOrder({ orderId: '1234567890123456789', mergeSplitMode: 0 });
  expect(order).toMatchObject({ side: null, open: null, mergeSplitMode: 'merged', contractId: 0 });
  expect(order.isNamed).toBe(true);
  expect(readFuturesOrder({ id: 1, mergeSplitMode: 2 })).toMatchObject({
    id: '1',
    isNamed: false,
    mergeSplitMode: 'separate',
  });
  const planned = { id: 2, triggerType: 3 };
  expect(readFuturesTriggerOrder(planned)).toMatchObject({ id: '2', isNamed: false });
  const named = readFuturesTriggerOrder({ ...planned, triggerOrderId: '3' });
  expect(named).toMatchObject({ id: '3', isNamed: true });
  expect(() => readFuturesTriggerOrder({ triggerType: 3 })).toThrow('id');
});

test.each([
  [{ orderId: 7 }, '7'],
  ['1234567890123456789', '1234567890123456789'],
  [7, '7'],
  [['7'], ''],
  [true, ''],
  [{}, ''],
  [null, ''],
])('an order that is answered with %j is placed, by the id "%s"', (data, orderId) => {
  expect(placingOf(ORDER).read(data)).toEqual({ orderId });
});

describe('the body of an order', () => {
  test('has each member where the exchange expects it', () => {
    expect(
      JSON.stringify(orderBody({ ...ORDER, orderUnitType: 2, marginSource: 'PRINCIPAL_ONLY' })),
    ).toBe(
      '{"contractId":1,"positionType":1,"open":"OPEN","side":"BUY","leverageLevel":20,"price":60000,"volume":"16","marginSource":"PRINCIPAL_ONLY","orderUnit":1,"orderUnitType":2,"triggerPrice":null,"type":1,"isConditionOrder":false,"isOto":false,"takerProfitTrigger":null,"takerProfitPrice":0,"takerProfitType":2,"stopLossTrigger":null,"stopLossPrice":0,"stopLossType":2,"isCheckLiq":1}',
    );
  });

  test.each<[string, Partial<FuturesOrderRequest>, object]>([
    [
      'targets for all of it',
      { stopLoss: '59000' },
      { isOto: true, isBatch: 0, tpslVolume: undefined },
    ],
    [
      'targets for a part',
      { takeProfit: '61000', targetVolume: 8 },
      { isOto: true, isBatch: 1, tpslVolume: 8 },
    ],
    [
      'closing',
      { open: false, takeProfit: '61000', marginSource: 'PRINCIPAL_ONLY' },
      { isOto: true, isBatch: undefined, marginSource: undefined },
    ],
    [
      'planned at market',
      { triggerPrice: '59000', type: 2, price: null },
      { triggerPrice: '59000', isConditionOrder: true, price: 0 },
    ],
  ])('%s', (_, fields, members) => {
    const body = orderBody({ ...ORDER, ...fields }) as Record<string, unknown>;
    for (const [name, value] of Object.entries(members))
      expect([name, body[name]]).toEqual([name, value]);
  });
});

describe('at the exchange', () => {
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

  const lose = (path: string) =>
    fetch(`${server.url}/sandbox/scenario`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ name: 'lost answers', path }),
    });
  const place = (name: string, fields: Partial<FuturesOrderRequest> = {}) =>
    sendOnce({ key: name, ...placingOf({ ...ORDER, price: '50000', ...fields }) });

  test('a lost order is found, waiting or planned, and never sent again', async () => {
    await lose('/futures/api/order/order_create');
    const lost = { kind: 'placed', data: null };
    expect(await place('waiting')).toMatchObject(lost);
    expect(await place('planned', { triggerPrice: '45000' })).toMatchObject(lost);
    expect(await place('filled', { type: 2, price: null, volume: '960' })).toMatchObject(lost);
    expect(await orderList.load()).toMatchObject([{ symbol: 'BTCUSDT', volume: '16' }]);
    const triggers = (await triggerOrderList.load()) ?? [];
    expect(triggers.map((one) => [isPlanned(one), isTarget(one)])).toEqual([[true, false]]);
  });

  test('orders of either kind are taken back, also when the answer is lost', async () => {
    await place('one');
    await place('two', { triggerPrice: '45000' });
    const [order] = (await orderList.load()) ?? [];
    await lose('/futures/api/order/order_cancel_v2');
    if (order) expect(await sendOnce(cancellingOf(order))).toMatchObject({ kind: 'placed' });
    expect(await orderList.load()).toEqual([]);
    expect(await sendOnce(cancellingAll(1))).toMatchObject({ kind: 'placed' });
    expect(await triggerOrderList.load()).toEqual([]);
  });

  /** What the records say of an order like this one. */
  const look = (fields: Partial<FuturesOrderRequest>) =>
    placingOf({ ...ORDER, price: '50000', ...fields }).find.find?.(anyTime);

  test('an order is found by its own record only', async () => {
    const planned = { triggerPrice: '45000' };
    await place('a plan', planned);
    expect(await look({})).toEqual([]);
    expect(await look(planned)).toHaveLength(1);
    await place('an order');
    expect(await look({})).toHaveLength(1);
    expect(await look(planned)).toHaveLength(1);
    expect(await look({ triggerPrice: '46000' })).toEqual([]);
  });

  test('only an order that never waited was cancelled at once', async () => {
    const maker = { type: OrderCode.postOnly };
    const taking = { ...maker, price: '200000' };
    await place('one that would take', taking);
    expect(await look(taking)).toMatchObject({ instead: l10nTranslate('trade_cancelledAtOnce') });
    await place('one that waits', maker);
    server.exchange().clock.moveOn(5 * SECOND);
    const [order] = await orderList.loadOrThrow();
    if (order) await sendOnce(cancellingOf(order));
    expect(await look(maker)).toEqual([order?.id]);
  });

  test('of a market order that found too little the rest was cancelled', async () => {
    const atMarket = { type: OrderCode.market, price: null, volume: '960' };
    await place('one at market', atMarket);
    const exchange = server.exchange();
    const order = deskOf(exchange, accountIn(exchange, {})).orders.at(-1);
    if (!order) throw new Error('no order');
    order.contracts = order.filled.plus(5);
    const instead = l10nTranslate('trade_restCancelledAtOnce');
    expect(await look(atMarket)).toEqual({ instead, found: [order.id] });
    // The streams are away.
    expect(await futuresOrderNews({ ...ORDER, ...atMarket })?.of(order.id)).toBe('partlyFilled');
  });

  test('a stop loss that waits for another price than before isn’t the old one', async () => {
    await place('with a stop', { stopLoss: '45000' });
    const [order] = await orderList.loadOrThrow();
    if (!order) throw new Error('no order');
    const stop = { kind: 'stopLoss', triggerPrice: '45000', price: null, volume: '16' } as const;
    const attaching = attachingTargets(order, [{ ...stop, basis: 'mark', isForPart: false }]);
    expect(await attaching.find.find?.(anyTime)).toBe(false);
    expect(await sendOnce(attaching)).toMatchObject({ kind: 'placed' });
    expect(await attaching.find.find?.(anyTime)).toBe(true);
  });

  test('an order from right before "cancel all" isn’t taken for a later one', async () => {
    await place('just before');
    const at = Date.now();
    const time = { start: new Date(at - 4000), end: new Date(at + 63_000) };
    expect(await cancellingAll(1).find.find?.(time)).toBe(false);
  });

  test('what was filled or triggered before has not been cancelled', async () => {
    const unrecorded = cancellingOf(readFuturesOrder({ id: '7', contractId: 1 }));
    expect(await unrecorded.find.find?.(anyTime)).toBe(false);
    await place('one that is filled');
    await place('one that fires', { triggerPrice: '45000', price: '40000' });
    const orders = [...(await orderList.loadOrThrow()), ...(await triggerOrderList.loadOrThrow())];
    const seen = () => Promise.all(orders.map((order) => cancellingOf(order).find.find?.(anyTime)));
    expect(await seen()).toEqual([false, false]);
    beginScenario(server.exchange(), 'price run', { symbol: 'BTCUSDT', price: '44000' });
    expect(await seen()).toEqual([
      { instead: l10nTranslate('trade_filledBefore') },
      { instead: l10nTranslate('trade_triggeredBefore') },
    ]);
  });

  test('an order that has waited while a hundred others came and went is found, too', async () => {
    await place('the old one');
    const [order] = await orderList.loadOrThrow();
    if (!order) throw new Error('no order');
    // They would take, and are cancelled at once.
    const brief = { type: OrderCode.postOnly, price: '90000' };
    await Promise.all(Array.from({ length: 100 }, (_, index) => place(`order ${index}`, brief)));
    await sendOnce(cancellingOf(order));
    expect(await cancellingOf(order).find.find?.(anyTime)).toBe(true);
    // A later one stands before them, or nowhere yet.
    const asked = vi.spyOn(globalThis, 'fetch');
    const later = { ...order, id: '7', ctime: server.exchange().now() + SECOND };
    expect(await cancellingOf(later).find.find?.(anyTime)).toBe(false);
    expect(asked.mock.calls.filter(([url]) => String(url).includes('history'))).toHaveLength(1);
    asked.mockRestore();
  });

  test('what an earlier version has written down of a cancellation finds its order', async () => {
    await place('a plain one');
    await place('a planned one', { triggerPrice: '45000', price: '40000' });
    const orders = [...(await orderList.loadOrThrow()), ...(await triggerOrderList.loadOrThrow())];
    expect(orders).toHaveLength(2);
    for (const order of orders) {
      await sendOnce(cancellingOf(order));
      const written = { id: order.id, contractId: order.contractId };
      const { find } = (await lookUpAgain('cancelledFuturesOrder', written)) ?? {};
      expect(await find?.(anyTime)).toBe(true);
    }
  });

  test('what was filled or fired since "cancel all" was tapped is told as that', async () => {
    await place('to be filled');
    await place('to fire', { triggerPrice: '45000', price: '40000' });
    await place('to be cancelled', { price: '30000' });
    await reloadSymbols('future');
    await reloadFuturesOrders();
    const { find } = cancellingAll();
    expect(await find.find?.(anyTime)).toBe(false);
    beginScenario(server.exchange(), 'price run', { symbol: 'BTCUSDT', price: '44000' });
    await sendOnce(cancellingAll());
    expect(await find.find?.(anyTime)).toEqual({
      instead:
        '撤单前已成交（以 50,000 买入 0.0016 BTC）、撤单前已触发（以 40,000 买入 0.0016 BTC）',
    });
  });

  test('the records of an order open on the list in which it stands', async () => {
    const planned = { triggerPrice: '45000' };
    await place('a listed plan', planned);
    const [plan] = await triggerOrderList.loadOrThrow();
    if (!plan) throw new Error('no plan');
    const opened = async ({ find }: Pick<Action<unknown>, 'find'>, found: string[] = []) => {
      await find.openRecords?.(found);
      return vi.mocked(push).mock.lastCall?.[1];
    };
    const planning = placingOf({ ...ORDER, ...planned });
    expect(await opened(planning, [plan.id])).toEqual({ tab: 'current', orders: 'plan' });
    expect(await opened(placingOf(ORDER))).toEqual({ tab: 'current', orders: 'limitMarket' });
    // Nobody may take an order for cancelled that still waits.
    expect(await opened(cancellingOf(plan))).toEqual({ tab: 'current', orders: 'plan' });
    await sendOnce(cancellingOf(plan));
    expect(await opened(cancellingOf(plan))).toEqual({ tab: 'history', orders: 'plan' });
    expect(await opened(planning, [plan.id])).toEqual({ tab: 'history', orders: 'plan' });
  });

  test('an exchange that sends the same page for ever is asked once more, and no order stands twice', async () => {
    const path = '/futures/api/order/current_order_list';
    const sent = Array.from({ length: 100 }, (_, index) => ({
      orderId: index + 1,
      symbol: 'BTC-USDT',
    }));
    const { conditions } = server.exchange();
    conditions.forced = readForcedAnswers([
      { path, code: '0', data: { orderList: sent }, times: 9 },
    ]);
    expect(await orderList.load()).toHaveLength(100);
    expect(conditions.forced).toMatchObject([{ times: 7 }]);
  });

  test.each(['current_order_list', 'history_order_list'])(
    'while %s is silent, nobody knows whether an order is there',
    async (path) => {
      const { fetch } = globalThis;
      vi.stubGlobal('fetch', (address: string, init: RequestInit) =>
        address.endsWith(path) ? Promise.reject(new TypeError('no way')) : fetch(address, init),
      );
      await expect(look({})).rejects.toThrow();
      await expect(
        cancellingOf(readFuturesOrder({ id: '7', contractId: 1 })).find.find?.(anyTime),
      ).rejects.toThrow();
    },
  );
});

test('an order may have its numbers as texts, and a target at 0 is none', () => {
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
