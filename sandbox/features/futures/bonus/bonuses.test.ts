/*
 * Checks how bonuses and fee coupons share margins, fees, funding and losses with the user's own
 * money. The tests share one exchange server, which is reset to a price of 60,000 before each of
 * them. A test begins a scenario that grants the bonus, trades by placing orders and moving the
 * price, and then compares the account with what is left of the bonus. The expected amounts start
 * from an own balance of 3000 USDT.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY } from '@/lib/dates';
import { beginScenario } from '../../../scenarios';
import { payFunding } from '../positions/funding';
import { startFuturesTestExchange } from '../testing';
import { updateFuturesAccounts } from '../updateFuturesAccounts';
import { endExpiredBonuses } from './activeBonus';

const testExchange = await startFuturesTestExchange();
beforeEach(() => {
  testExchange.reset();
  testExchange.setPrice(60_000);
});
afterAll(() => testExchange.server.close());

const beginBonusScenario = (name: string, options = {}) =>
  beginScenario(testExchange.server.exchange(), name, options);

/**
 * Returns only `data` and drops the response code, so tests of refusals read `code` from the
 * result of `placeOrder`.
 */
async function fetchData(path: string) {
  const response = await fetch(`${testExchange.server.url}/futures/api/api/${path}`, {
    headers: { 'raduvaza-token': testExchange.server.signIn() },
  });
  return (await response.json()).data;
}
const fetchActiveBonus = () => fetchData('bonus/get_active_bonus');

/** Order with a margin of 48 USDT and a maker fee of 0.192 USDT. */
const ORDER = { price: 60_000, volume: '160' };

/**
 * Places a limit order and moves the market price across it, so that the order is filled at its own
 * price.
 */
async function placeAndFill(order: { price: number; side?: string; [field: string]: unknown }) {
  // A buy at 60,000 is placed while the market is at 60,010, so it waits, and is filled when the
  // price falls to 59,990. A sell at 59,000 goes from 58,990 to 59,010.
  const offset = order.side === 'SELL' ? -10 : 10;
  testExchange.setPrice(order.price + offset);
  const response = await testExchange.placeOrder(order);
  testExchange.setPrice(order.price - offset);
  return response;
}

// At 50,000 the margin is 40 instead of 48, and the bonus pays half of it. That locks 20 of own
// money and 20 of the bonus. The market stays at 60,000, so the order remains open until it is
// cancelled.
test("pays the bonus's share of a margin, and releases it when the order is cancelled", async () => {
  beginBonusScenario('trial funds', { amount: '100' });
  const order = { ...ORDER, price: 50_000, marginSource: 'TRIAL_AND_PRINCIPAL' };
  const { data } = await testExchange.placeOrder(order);
  expect(await testExchange.usdtAccount()).toMatchObject({
    lockAmount: '20',
    availableForOpen: '2980',
  });
  expect(await fetchActiveBonus()).toMatchObject({ availableAmount: '80', frozenAmount: '20' });
  await testExchange.request('order/order_cancel_v2', {
    orderId: data.orderId,
    isConditionOrder: true,
    isStandardOrder: true,
  });
  expect(await fetchActiveBonus()).toMatchObject({ availableAmount: '100', frozenAmount: '0' });
  expect((await testExchange.usdtAccount()).availableForOpen).toBe('3000');
  // The newest record comes first, so the release precedes the lock.
  const { list } = await fetchData('bonus/get_deduction_summary');
  expect(list.map(({ deductType }: { deductType: string }) => deductType)).toEqual([
    'ORDER_UNLOCK',
    'ORDER_LOCK',
  ]);
});

test('refuses an order that relies on a bonus if there is none', async () => {
  expect(
    (await testExchange.placeOrder({ ...ORDER, marginSource: 'TRIAL_AND_PRINCIPAL' })).code,
  ).toBe('32015');
});

// Trial funds pay half the loss but no fees: 3000 - 8 - 0.3808 = 2991.6192, and 92 of the bonus
// remains. Super trial funds also pay half the fees, so each side bears 8.1904. A trading bonus
// bears the full 16.3808, unless the order uses own money only.
test.each([
  // Opening fee 0.192, closing fee 0.1888, loss 16.
  ['trial funds', { marginSource: 'TRIAL_AND_PRINCIPAL' }, '2991.6192', '92'],
  ['super trial funds', { marginSource: 'TRIAL_AND_PRINCIPAL' }, '2991.8096', '91.8096'],
  ['trading bonus', { marginSource: 'TRADING_BONUS' }, '3000', '83.6192'],
  ['trading bonus', { marginSource: 'PRINCIPAL_ONLY' }, '2983.6192', '100'],
])(
  'divides fees and losses between the bonus (%s) and own money, with %o',
  async (name, source, balance, remainingBonus) => {
    beginBonusScenario(name, { amount: '100' });
    await placeAndFill({ ...ORDER, ...source });
    expect(await testExchange.positions()).toMatchObject([
      { positionVolume: '160', openAmount: '48' },
    ]);
    // The closing order needs the ID, because without one it would look for the user's own
    // position and not the one of the bonus.
    const [{ id }] = await testExchange.positions();
    await placeAndFill({
      open: 'CLOSE',
      side: 'SELL',
      price: 59_000,
      volume: '160',
      positionId: id,
    });
    expect(await testExchange.positions()).toEqual([]);
    expect((await testExchange.usdtAccount()).walletBalance).toBe(balance);
    expect((await fetchActiveBonus()).availableAmount).toBe(remainingBonus);
  },
);

// Half of the margin of 48 would be 24, but the bonus has only 10. Its share, 10/48, has no finite
// decimal form, yet multiplying it back must give exactly 10. The leverage limit of 10 doesn't
// block the order, since it binds trading bonuses only.
test('uses trial funds completely, to the last digit, at any leverage', async () => {
  beginBonusScenario('trial funds', { amount: '10', leverage: '10' });
  await placeAndFill({ ...ORDER, marginSource: 'TRIAL_AND_PRINCIPAL' });
  expect(await fetchActiveBonus()).toMatchObject({ availableAmount: '0', frozenAmount: '10' });
});

test("refuses orders that the bonus doesn't allow", async () => {
  beginBonusScenario('trading bonus', { contracts: 'ETHUSDT' });
  const source = { marginSource: 'TRADING_BONUS' };
  expect((await testExchange.placeOrder({ ...ORDER, ...source })).code).toBe('32015');
  beginBonusScenario('trading bonus', { leverage: '10' });
  expect((await testExchange.placeOrder({ ...ORDER, ...source })).code).toBe('32015');
  beginBonusScenario('trading bonus', { amount: '48.4' });
  expect((await testExchange.placeOrder({ ...ORDER, ...source })).code).toBe('10001');
  expect(await testExchange.positions()).toEqual([]);
});

test("keeps a bonus position apart from the user's own, and finds the right one for each order", async () => {
  beginBonusScenario('trial funds', { amount: '100' });
  await placeAndFill({ ...ORDER, marginSource: 'TRIAL_AND_PRINCIPAL' });
  await placeAndFill({ ...ORDER, marginSource: 'PRINCIPAL_ONLY' });
  const [ofBonus, own] = await testExchange.positions();
  expect([ofBonus.mergeSplitMode, own.mergeSplitMode]).toEqual([2, 1]);
  const volumes = async () =>
    (await testExchange.positions()).map(({ positionVolume }: typeof own) => positionVolume);

  // Without an ID, the order reduces the user's own position from 160 to 100.
  await placeAndFill({ ...ORDER, open: 'CLOSE', side: 'SELL', volume: '60' });
  expect(await volumes()).toEqual(['160', '100']);
  // One contract more than the own position holds is refused, although both positions together
  // hold 260.
  const beyond = { ...ORDER, open: 'CLOSE', side: 'SELL', volume: '101' };
  expect((await testExchange.placeOrder(beyond)).code).toBe('32006');
  await placeAndFill({ ...ORDER, positionId: ofBonus.id, volume: '40' });
  expect(await volumes()).toEqual(['200', '100']);
  // A trigger order without an ID must also attach to the user's own position.
  const target = { isBatch: 0, triggerType: 1, type: 2, price: 0, volume: '100' };
  await testExchange.request('order/condition_create', {
    contractId: 1,
    side: 'SELL',
    orderList: [{ ...target, triggerPrice: '59000' }],
  });
  expect(await testExchange.triggers()).toMatchObject([{ positionId: own.id }]);
});

test("charges funding to the user's part of the margin, and never turns bonus money into balance", async () => {
  beginBonusScenario('trial funds', { amount: '3000' });
  await testExchange.setMarginMode({ isIsolated: true });
  const order = { ...ORDER, positionType: 2, marginSource: 'TRIAL_AND_PRINCIPAL' };
  // The margin is 5850, so the user's half of 2925 takes up nearly the whole balance.
  await placeAndFill({ ...order, volume: '19500' });
  const fundingTime = Date.UTC(2026, 4, 20, 16);
  // Enough rounds to use up the user's money. The balance has to stop at zero, neither going
  // negative nor being refilled by the bonus.
  for (let round = 0; round < 1000; round++) payFunding(testExchange.futuresAccount(), fundingTime);
  expect(await testExchange.usdtAccount()).toMatchObject({
    walletBalance: '0',
    availableForOpen: '0',
  });
});

test('closes the positions of a bonus when it expires', async () => {
  beginBonusScenario('trading bonus', { amount: '100', days: '1' });
  await placeAndFill({ ...ORDER, marginSource: 'TRADING_BONUS' });
  expect(await testExchange.positions()).toHaveLength(1);
  // Exactly at the expiry time a bonus already counts as expired.
  testExchange.setTime(Date.UTC(2026, 4, 20, 12) + DAY);
  testExchange.setPrice(60_000);
  updateFuturesAccounts(testExchange.server.exchange());
  endExpiredBonuses(testExchange.server.exchange());
  expect(await fetchActiveBonus()).toBeNull();
  expect(await testExchange.positions()).toEqual([]);
  const { list } = await fetchData('bonus/get_deduction_summary');
  // `endBonus` closes the positions before it records the unused rest, so the expiry is the newest
  // record.
  expect(list[0]).toMatchObject({ deductType: 'TRIAL_EXPIRE_CLEAR' });
});

test('pays a part of the fees from a coupon until it is used up', async () => {
  beginBonusScenario('fee coupon', { amount: '0.15' });
  for (let order = 0; order < 2; order++) await placeAndFill(ORDER);
  // Two opening fees of 0.192 make 0.384, of which the coupon can pay only 0.15: 3000 - 0.384 +
  // 0.15 = 2999.766.
  expect((await testExchange.usdtAccount()).walletBalance).toBe('2999.766');
  const { list } = await fetchData('coupon_deduction/get_deduction_summary');
  expect(list[0]).toMatchObject({ deductType: 'TRADE_FEE', bonusRemaining: '0' });
  expect(await fetchData('coupon_deduction/get_active_coupon')).toBeNull();
});
