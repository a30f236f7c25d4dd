import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { lookUpAgain } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { openOrders, type SpotOrder } from '@/data/spot';
import { Decimal } from '@/lib/decimal';
import { anything } from '@/lib/read';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { takeBack } from '@/views/trade/placing/takeBack';
import { spotOrdersOf } from '../../../sandbox/features/spot/SpotOrders';
import { accountIn } from '../../../sandbox/scenarios/accountIn';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { findAllCancelled, findOneCancelled } from './cancelled.lookUp';

let server: TestExchange;

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterEach(() => server.close());

const orders = () => spotOrdersOf(server.exchange());

function wait(symbol: string, price: string) {
  const exchange = server.exchange();
  const pair = exchange.markets.find('spot', symbol);
  if (!pair) throw new Error(`no ${symbol}`);
  return orders().place(accountIn(exchange, { email: 'demo@tembix.test' }), {
    pair,
    side: 'BUY',
    price: new Decimal(price),
    volume: new Decimal('0.01'),
  });
}

/** As the user sees them. */
async function listed(): Promise<readonly SpotOrder[]> {
  await openOrders.reload();
  return openOrders.get() ?? [];
}

test('cancelling all of one pair has failed while one waits behind many others', async () => {
  wait('BTCUSDT', '50000');
  for (let count = 0; count < 110; count++) wait('ETHUSDT', '1000');
  expect(await openOrders.load()).toHaveLength(111);
  expect(await findAllCancelled('BTCUSDT').find?.(anyTime)).toBe(false);
  expect(await findAllCancelled('SOLUSDT').find?.(anyTime)).toBe(true);
});

test('what was filled before "cancel all" came, or since the tap, isn’t told as cancelled', async () => {
  const [filled, part, untouched] = ['50000', '49000', '48000'].map((price) =>
    wait('BTCUSDT', price),
  );
  if (!filled || !part || !untouched) throw new Error('no orders');
  orders().meet(part, new Decimal('0.001'));
  await listed();
  const { find, kind, wanted } = findAllCancelled('');
  expect(await find?.(anyTime)).toBe(false);
  orders().meet(filled, new Decimal('0.01'));
  orders().meet(part, new Decimal('0.002'));
  for (const { id } of [part, untouched]) orders().cancel(part.account.uid, id);
  // Their records come a moment later, however long ago the tap was.
  const path = '/spot/api/order/entrust_history/new';
  const answers = [{ path, code: '0', data: { orderList: [] } }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  expect(await find?.(anyTime)).toEqual({
    instead: '撤单前已成交（以 49,000 买入 0.002 BTC、以 50,000 买入 0.01 BTC）',
  });
  // An earlier version has written down no orders.
  const before = await lookUpAgain(kind, { ...(wanted as object), orders: undefined });
  expect(await before?.find?.(anyTime)).toBe(true);
});

test('"done" is followed by what was filled while the request was on its way', async () => {
  const { id, account } = wait('BTCUSDT', '50000');
  const [order] = await listed();
  const waiting = orders().ordersOf(account.uid)[0];
  if (!order || !waiting) throw new Error('no order');
  orders().meet(waiting, new Decimal('0.004'));
  const texts: string[] = [];
  const stop = toastStore.subscribe(({ toast }) => toast && texts.push(toast.text));
  await takeBack({
    key: 'cancel',
    path: '/spot/api/order/cancel',
    body: { symbol: 'btcusdt', orderId: id },
    read: anything,
    find: findOneCancelled(order),
  });
  await vi.waitFor(() =>
    expect(texts).toEqual([
      '操作成功',
      '撤销委托 BTCUSDT（以 50,000 买入 0.01 BTC）：撤单前已成交（0.004 BTC）',
    ]),
  );
  stop();
});
