/*
 * Tests buying coins for money through the HTTP interface, from the quote to the provider's page
 * and the order lists. Each test gets a fresh exchange, but they share the `now` variable, which
 * the first test moves forward and nothing sets back. The helpers send a valid purchase of USDT
 * for 100 USD unless a test changes some fields.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { beginScenario } from '../../scenarios';
import { startTestExchange, type TestExchange } from '../../testing';

let server: TestExchange;
let now = Date.UTC(2026, 4, 20, 12);

beforeEach(async () => {
  // The exchange gets a function, not a value, so assigning to `now` changes its time while it
  // runs.
  server = await startTestExchange({ now: () => now });
});
afterEach(() => server.close());

const ORDER_PATH = 'spot/api/otc/alchemyPay/order';
const RETURN_URL = 'http://m.localhost/credit-card';

const requestQuote = (changes: object = {}) => {
  const request = {
    crypto: 'USDT',
    fiat: 'USD',
    network: 'TRX',
    amount: '100',
    payWayCode: '10001',
  };
  return server.request(`${ORDER_PATH}/quote`, { ...request, side: 'BUY', ...changes });
};

const placeOrder = (changes: object = {}) =>
  server.request(`${ORDER_PATH}/placeOrder`, {
    side: 'BUY',
    cryptoCurrency: 'USDT',
    network: 'TRX',
    fiatCurrency: 'USD',
    amount: '100',
    depositType: 2,
    price: '1.001',
    payWayCode: '10001',
    redirectUrl: RETURN_URL,
    ...changes,
  });

/**
 * Redirects aren't followed, so a test can read the `location` header and needs no server at the
 * return address.
 */
const visit = (url: string) => fetch(url, { redirect: 'manual' });

const listOrders = async (which: 'unfinished' | 'complete', more: object = {}) => {
  const query = { page: 1, pageSize: 10, ...more };
  return (await server.requestData(`spot/api/order/otc/${which}`, query)).orderList;
};

const usdtBalance = async () =>
  (await server.requestData('spot/api/finance/v4/account_balance', {})).allCoinMap.USDT
    .normal_balance;

test('credits a paid order once, and completes it when the coins arrive', async () => {
  // The outer `data` is the exchange's envelope, the inner one the provider's. Fees come off
  // before the division: (100 − 4.5) / 1.001 = 95.404595.
  const { data } = await requestQuote();
  expect(data.data).toMatchObject({
    cryptoPrice: '1.001',
    rampFee: '4.5',
    rawRampFee: '3.5',
    networkFee: '1',
    cryptoQuantity: '95.404595',
  });
  const before = Number(await usdtBalance());
  const first = await placeOrder();
  const second = await placeOrder();
  expect(await listOrders('unfinished')).toHaveLength(2);

  const paid = await visit(`${first.data.payUrl}/pay`);
  expect(paid.headers.get('location')).toBe(RETURN_URL);
  // A second payment has no effect.
  await visit(`${first.data.payUrl}/pay`);
  // Paid but not complete: the coins are still on their way, and the order counts as completed
  // only once the deposit is credited.
  expect(await listOrders('complete')).toEqual([]);

  // Enough confirmations for the deposit.
  now += 25_000;
  server.exchange().clock.advance(1);
  // Paying uses the price of that moment, 1.002 instead of the quoted 1.001, so 95.5 / 1.002 =
  // 95.309381 arrives. The sum also shows that the second visit credited nothing.
  expect(await usdtBalance()).toBe(String(before + 95.309381));
  expect(await listOrders('complete')).toMatchObject([
    {
      sequence: first.data.orderNo,
      price: '1.002',
      volume: '95.309381',
      totalPrice: '95.5',
      thirdPartyFee: '3.5',
      withdrawGasFee: '1',
      totalAmount: '100',
    },
  ]);
  expect(await listOrders('unfinished')).toMatchObject([{ sequence: second.data.orderNo }]);

  // The second order expires.
  now += 30 * 60_000;
  // The remaining order is now 30 minutes and 25 seconds old, past the 30 minutes in which it can
  // be paid.
  expect(await listOrders('unfinished')).toEqual([]);
  // Paying too late has no effect: the order is listed as cancelled below, ahead of the older
  // completed one.
  await visit(`${second.data.payUrl}/pay`);
  const all = await listOrders('complete', { isShowCanceled: true });
  expect(all.map((order: { status_text: string }) => order.status_text)).toEqual([
    'Canceled',
    'Completed',
  ]);
  expect(await listOrders('complete', { isShowCanceled: true, coinSymbol: 'BTC' })).toEqual([]);
});

test('cancels the order when the card is declined', async () => {
  const { data } = await placeOrder();
  await visit(`${data.payUrl}/decline`);
  // Cancelled orders are left out unless `isShowCanceled` asks for them.
  expect(await listOrders('complete')).toEqual([]);
  expect(await listOrders('complete', { isShowCanceled: true })).toHaveLength(1);
});

// The same changes go to both requests, so they may only use fields that quotes and orders name
// alike. The coin and the currency don't qualify: `crypto` and `fiat` in one are `cryptoCurrency`
// and `fiatCurrency` in the other.
test.each([
  [{ amount: '9.99' }, '38003'],
  [{ amount: '1000.01' }, '38003'],
  [{ network: 'ETH', amount: '10' }, '38003'],
  [{ network: 'TRC20' }, '38002'],
  [{ payWayCode: '20001' }, '38002'],
  [{ side: 'SELL' }, '10001'],
])('rejects quotes and orders with %j', async (changes, code) => {
  expect((await requestQuote(changes)).code).toBe(code);
  expect((await placeOrder(changes)).code).toBe(code);
});

test('sells only dollar coins for Vietnamese dong, and rejects fractions of a dong', async () => {
  // The payment method has to change along with the currency: `20001` is refused for dollars in
  // the table above.
  const dong = { fiat: 'VND', payWayCode: '20001' };
  expect((await requestQuote({ ...dong, amount: '1000000' })).code).toBe('0');
  expect((await requestQuote({ ...dong, amount: '1000000.5' })).code).toBe('38003');
  const query = { crypto: 'BTC', network: 'BTC', fiat: 'VND', side: 'BUY' };
  const { data } = await server.requestData(`${ORDER_PATH}/cryptoFiatMethod`, query);
  // A coin that can't be bought with the currency gives an empty list of methods, not an error.
  expect(data).toEqual([]);
});

test('rejects quotes while the provider is closed', async () => {
  beginScenario(server.exchange(), 'closed provider', {});
  expect(await server.requestData('spot/api/thirdparty/payment/v2/config')).toEqual([]);
  expect((await requestQuote()).code).toBe('38001');
});

test('returns three pages of orders in the scenario "coins bought for money"', async () => {
  beginScenario(server.exchange(), 'coins bought for money', {});
  // With 10 orders to a page, 5 on the third page means 25 in all.
  expect(await listOrders('unfinished', { page: 3 })).toHaveLength(5);
  expect(await listOrders('complete', { page: 3 })).toHaveLength(5);
  expect(await listOrders('complete', { page: 5, isShowCanceled: true })).toHaveLength(10);
});
