/*
 * Tests changes to open and planned orders through the HTTP interface of a test exchange. Each
 * test places an order, changes it, and then reads the orders, positions or account back to see
 * the effect. The `lockAmount` values show the reserved margin, which in these tests is contracts
 * times price divided by 200,000 for limit orders.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { beginScenario } from '../../../scenarios';
import { startFuturesTestExchange } from '../testing';
import { OrderKind } from './FuturesOrder';
import { TriggerKind } from './TriggerOrder';

/**
 * All tests share this one server, so they depend on the reset below to start from the same state.
 */
const testExchange = await startFuturesTestExchange();
// The price has to be set again after each reset, as the expectations rely on a market at 60,000.
beforeEach(() => {
  testExchange.reset();
  testExchange.setPrice(60_000);
});
afterAll(() => testExchange.server.close());

/**
 * The default price lies below the market, so this buy order stays open instead of filling at
 * once.
 */
async function placeOpenOrder(price = 59_000, volume = '10000') {
  return (await testExchange.placeOrder({ price, volume })).data.orderId as string;
}
/**
 * Returns only the response code, where '0' means success, so that refusals can be checked as
 * easily as successes.
 */
const changeOrder = async (orderId: string, price: string, volume: string) =>
  (
    await testExchange.request('order/modify_limit_order', {
      contractId: 1,
      orderId,
      price,
      volume,
    })
  ).code;

test('adjusts the reserved margin when an order changes, and refuses a change that needs more than is available', async () => {
  const id = await placeOpenOrder();
  // 10,000 contracts × 59,000 / 200,000 = 2,950.
  expect((await testExchange.usdtAccount()).lockAmount).toBe('2950');
  expect(await changeOrder(id, '58000', '5000')).toBe('0');
  expect(await testExchange.openOrders()).toMatchObject([{ id, price: '58000', volume: '5000' }]);
  // 5,000 × 58,000 / 200,000 = 1,450, so the margin that is no longer needed has been released.
  expect((await testExchange.usdtAccount()).lockAmount).toBe('1450');
  // This would need 3,294.5, which is 1,844.5 more than is reserved now.
  expect(await changeOrder(id, '59900', '11000')).toBe('10001');
  // Here the price is refused for its form, as the same size at 58,000 was accepted.
  expect(await changeOrder(id, '58000.123', '5000')).toBe('31002');
  // Both refused changes must leave the order and its margin as they were.
  expect(await testExchange.openOrders()).toMatchObject([{ price: '58000', volume: '5000' }]);
  expect((await testExchange.usdtAccount()).lockAmount).toBe('1450');
});

test('lets an order grow beyond what is left of the bonus that pays a part of it', async () => {
  beginScenario(testExchange.server.exchange(), 'trial funds', { amount: '10' });
  const bonus = { marginSource: 'TRIAL_AND_PRINCIPAL' };
  const { data } = await testExchange.placeOrder({ price: 50_000, volume: '60', ...bonus });
  // The margin is 60 × 50,000 / 200,000 = 15. The bonus pays half of it, which leaves 2.5 of the
  // 10 unreserved.
  expect(await testExchange.usdtAccount()).toMatchObject({ lockAmount: '7.5' });
  expect(await changeOrder(data.orderId, '50000', '120')).toBe('0');
  // The margin is now 30 and the bonus pays all of its 10. This works only if the 7.5 that the
  // order had already reserved counts as free.
  expect(await testExchange.usdtAccount()).toMatchObject({ lockAmount: '20' });
  expect(await changeOrder(data.orderId, '50000', '40')).toBe('0');
  // The margin falls to 10, and the bonus pays half again.
  expect(await testExchange.usdtAccount()).toMatchObject({ lockAmount: '5' });
});

test('fills an order whose new price has reached the market, and refuses further changes', async () => {
  const id = await placeOpenOrder(59_000, '10');
  // A buy price of 60,100 is above the market, so the change itself leads to the fill. The order
  // is then done and can't be changed back.
  expect(await changeOrder(id, '60100', '10')).toBe('0');
  expect(await testExchange.positions()).toMatchObject([{ positionVolume: '10' }]);
  expect(await changeOrder(id, '59000', '10')).toBe('31006');
});

test('changes the trigger price, price and size of a planned order', async () => {
  const { data } = await testExchange.placeOrder({
    price: 58_000,
    volume: '10',
    triggerPrice: '58500',
  });
  // The trigger price moves from below the market to above it, so the trigger kind has to change
  // as well.
  const body = { contractId: 1, orderId: data.orderId, triggerPrice: '61000' };
  const atMarket = { ...body, price: '0', volume: '610', timeinForce: OrderKind.market };
  expect((await testExchange.request('order/modify_trigger_order', atMarket)).code).toBe('0');
  expect(await testExchange.triggers()).toMatchObject([
    {
      triggerPrice: '61000',
      type: OrderKind.market,
      price: '0',
      volume: '610',
      triggerType: TriggerKind.plannedAbove,
    },
  ]);
  // For an opening market order the volume is a value in USDT, not a number of contracts: 610 / 20
  // = 30.5.
  expect((await testExchange.usdtAccount()).lockAmount).toBe('30.5');
  const atLimit = { ...body, price: '57000', volume: '20', timeinForce: OrderKind.limit };
  expect((await testExchange.request('order/modify_trigger_order', atLimit)).code).toBe('0');
  expect(await testExchange.triggers()).toMatchObject([
    { type: OrderKind.limit, price: '57000', volume: '20' },
  ]);
});
