import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { restoreLookUp } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { openOrders, type SpotOrder } from '@/data/spot';
import { Decimal } from '@/lib/decimal';
import { anything } from '@/lib/read';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { sendCancellation } from '@/views/trade/orders/sendCancellation';
import { spotOrdersOf } from '../../../sandbox/features/spot/SpotOrders';
import { accountFromOptions } from '../../../sandbox/scenarios/accountFromOptions';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { allSpotCancelledLookUp, cancelledSpotOrderLookUp } from './cancelledOrders.lookUp';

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

function placeOpenOrder(symbol: string, price: string) {
  const exchange = server.exchange();
  const pair = exchange.markets.find('spot', symbol);
  if (!pair) throw new Error(`The sandbox has no pair ${symbol}`);
  return orders().place(accountFromOptions(exchange, { email: 'demo@tembix.test' }), {
    pair,
    side: 'BUY',
    price: new Decimal(price),
    volume: new Decimal('0.01'),
  });
}

/** Reloads the open orders and returns them, as the user sees them. */
async function reloadOpenOrders(): Promise<readonly SpotOrder[]> {
  await openOrders.reload();
  return openOrders.get() ?? [];
}

test('reports that cancelling all orders of a pair has failed if one is still open, even behind 110 orders of another pair', async () => {
  placeOpenOrder('BTCUSDT', '50000');
  for (let count = 0; count < 110; count++) placeOpenOrder('ETHUSDT', '1000');
  expect(await openOrders.load()).toHaveLength(111);
  expect(await allSpotCancelledLookUp('BTCUSDT').find?.(anyTime)).toBe(false);
  expect(await allSpotCancelledLookUp('SOLUSDT').find?.(anyTime)).toBe(true);
});

test('reports orders that were filled before they could be cancelled', async () => {
  const [filled, partlyFilled, untouched] = ['50000', '49000', '48000'].map((price) =>
    placeOpenOrder('BTCUSDT', price),
  );
  if (!filled || !partlyFilled || !untouched) throw new Error('The orders were not placed');
  orders().fillAtOwnPrice(partlyFilled, new Decimal('0.001'));
  await reloadOpenOrders();
  const { find, kind, wanted } = allSpotCancelledLookUp('');
  expect(await find?.(anyTime)).toBe(false);
  orders().fillAtOwnPrice(filled, new Decimal('0.01'));
  orders().fillAtOwnPrice(partlyFilled, new Decimal('0.002'));
  for (const { id } of [partlyFilled, untouched]) orders().cancel(partlyFilled.account.uid, id);
  // The first response contains no records, as the exchange writes them a moment later.
  const path = '/spot/api/order/entrust_history/new';
  const responses = [{ path, code: '0', data: { orderList: [] } }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  expect(await find?.(anyTime)).toEqual({
    deviationText: '撤单前已成交（以 49,000 买入 0.002 BTC、以 50,000 买入 0.01 BTC）',
  });
  // Attempts stored by older app versions have no `orders`.
  const oldLookUp = await restoreLookUp(kind, { ...(wanted as object), orders: undefined });
  expect(await oldLookUp?.find?.(anyTime)).toBe(true);
});

test('shows what was filled while a cancellation was in flight, after the success message', async () => {
  const { id, account } = placeOpenOrder('BTCUSDT', '50000');
  const [order] = await reloadOpenOrders();
  const openOrder = orders().ordersOf(account.uid)[0];
  if (!order || !openOrder) throw new Error('The open order was not found');
  orders().fillAtOwnPrice(openOrder, new Decimal('0.004'));
  const texts: string[] = [];
  const stop = toastStore.subscribe(({ toast }) => toast && texts.push(toast.text));
  await sendCancellation({
    key: 'cancel',
    path: '/spot/api/order/cancel',
    body: { symbol: 'btcusdt', orderId: id },
    read: anything,
    lookUp: cancelledSpotOrderLookUp(order),
  });
  await vi.waitFor(() =>
    expect(texts).toEqual([
      '操作成功',
      '撤销委托 BTCUSDT（以 50,000 买入 0.01 BTC）：撤单前已成交（0.004 BTC）',
    ]),
  );
  stop();
});
