/*
 * Tests futures positions from the outside: orders and settings go in as requests, price moves
 * fill or trigger them, and the position list and account are read back. All tests share one
 * running exchange, which is reset before each test. In contract 1, a contract is 0.0001 BTC, so
 * 5,000 contracts at 60,000 are worth 30,000 USDT and need 1,500 of margin at 20x leverage.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { OrderKind } from '../orders/FuturesOrder';
import { TriggerKind } from '../orders/TriggerOrder';
import { startFuturesTestExchange } from '../testing';

const testExchange = await startFuturesTestExchange();
const { placeOrder, request } = testExchange;
// The price is set after the reset, so each test starts at 60,000 whatever the test before it did.
beforeEach(() => {
  testExchange.reset();
  testExchange.setPrice(60_000);
});
afterAll(() => testExchange.server.close());

/**
 * Places a limit order and moves the market price across it, so that the position is opened at
 * exactly `price`.
 */
async function openPositionAt(price: number, volume: string, side = 'BUY', more: object = {}) {
  // A buy at 60,000 is placed with the market at 60,005, so it rests in the book, and is filled
  // when the price drops to 59,995. A sell goes the other way. The market stays 5 beyond `price`
  // afterwards.
  const tick = side === 'BUY' ? 1 : -1;
  testExchange.setPrice(price + 5 * tick);
  await placeOrder({ price, volume, side, ...more });
  testExchange.setPrice(price - 5 * tick);
}

test('merges orders on the same side into one position, or opens a separate position for each', async () => {
  await openPositionAt(60_000, '500');
  await openPositionAt(58_000, '300');
  // The average is weighted by volume: (500 × 60,000 + 300 × 58,000) / 800 = 59,250.
  expect(await testExchange.positions()).toMatchObject([
    { positionVolume: '800', openAvgPrice: '59250' },
  ]);
  // The mode can't change while a position is open, which is why everything is closed before the
  // next attempt.
  expect((await testExchange.setMarginMode({ isSeparate: true })).code).toBe('32008');

  await request('order/close_all_position');
  await testExchange.setMarginMode({ isIsolated: true, isSeparate: true });
  const isolated = { positionType: 2 };
  await openPositionAt(60_000, '500', 'BUY', isolated);
  await openPositionAt(58_000, '300', 'BUY', isolated);
  const [first, second] = await testExchange.positions();
  expect([first.openAvgPrice, second.openAvgPrice]).toEqual(['60000', '58000']);
  await request('order/close_all_position', { contractId: 1, positionId: first.id });
  expect(await testExchange.positions()).toMatchObject([{ id: second.id, positionVolume: '300' }]);
});

test('calculates the exact profit when the average price has endless decimals', async () => {
  // The average entry price is 178,000,000 / 3,000 = 59,333.33…, so a profit calculated from a
  // rounded average would be slightly off.
  await openPositionAt(60_000, '1000');
  await openPositionAt(59_000, '2000');
  await openPositionAt(60_000, '3000', 'SELL', { open: 'CLOSE' });
  const { data } = await request('position/history_position_list', { page: 1, limit: 1 });
  // 0.3 BTC were bought for 17,800 USDT and sold for 18,000.
  expect(Math.abs(Number(data.positionList[0].closeProfit) - 200)).toBeLessThan(1e-12);
});

test('reverses the position when a larger order arrives in one-way mode', async () => {
  const settings = { positionModel: 1, expireTime: 14 };
  await request('user/edit_user_page_config', settings);
  await openPositionAt(60_000, '5000');
  // Needs margin only for the 3,000 contracts that exceed the position.
  await placeOrder({ side: 'SELL', price: 60_000, volume: '8000' });
  // The sell order rests at 60,000 until this move fills it. Its first 5,000 contracts close the
  // long position, and the other 3,000 open a short one.
  testExchange.setPrice(60_005);
  expect(await testExchange.positions()).toMatchObject([
    { orderSide: 'SELL', positionVolume: '3000' },
  ]);
  expect(
    (await request('user/edit_user_page_config', { ...settings, positionModel: 2 })).code,
  ).toBe('32008');
});

test('moves margin into and out of an isolated position, within its limits', async () => {
  await testExchange.setMarginMode({ isIsolated: true });
  await openPositionAt(60_000, '5000', 'BUY', { positionType: 2 });
  const [{ id }] = await testExchange.positions();
  const [ADD, REMOVE] = [1, 2];
  const changeMargin = (type: number, amount: string) =>
    request('position/change_position_margin', {
      type,
      contractId: 1,
      positionId: String(id),
      amount,
    });
  // The new position holds only the 1,500 that 20x leverage needs, so there is nothing to remove.
  expect((await changeMargin(REMOVE, '-50')).code).toBe('32011');
  expect((await changeMargin(ADD, '2000')).code).toBe('10001');
  expect((await changeMargin(ADD, '500')).code).toBe('0');
  testExchange.setPrice(59_600, { isMark: true });
  // The margin is now 1,500 + 500 = 2,000. At a mark price of 59,600 the position has lost 200 and
  // needs 29,800 / 20 = 1,490, which leaves 310 to remove.
  expect(await testExchange.positions()).toMatchObject([
    { openAmount: '2000', reducePrice: '56267.26', canSubMarginAmount: '310' },
  ]);
  expect((await changeMargin(REMOVE, '-320')).code).toBe('32011');
  // Slightly more than the available margin is accepted: the price may have moved since the user
  // saw the amount.
  expect((await changeMargin(REMOVE, '-311')).code).toBe('0');
  // Only the removable 310 was moved, not the requested 311: 2,000 - 310 = 1,690.
  expect(await testExchange.usdtAccount()).toMatchObject({ isolateMargin: '1690' });
});

test('takes more margin for lower leverage, and refuses to change it while there are opening orders', async () => {
  await openPositionAt(60_000, '500');
  const setLeverage = (level: number) =>
    request('user/level_edit', {
      contractId: 1,
      nowLevel: String(level),
      sellLeverage: String(level),
    });
  // Without leverage, the position would need its full value of 3,000 USDT as margin. At 10x it
  // needs 300.
  expect((await setLeverage(1)).code).toBe('10001');
  expect((await setLeverage(10)).code).toBe('0');
  expect(await testExchange.positions()).toMatchObject([{ leverageLevel: 10, openAmount: '300' }]);
  // This order stays open because 59,000 is below the market, and it blocks the next change of
  // leverage.
  await placeOrder({ price: 59_000, volume: '10', leverageLevel: 10 });
  expect((await setLeverage(20)).code).toBe('32014');
  // The opening order is still there, but the code differs: the level itself is refused first.
  expect((await setLeverage(126)).code).toBe('32009');
});

test('keeps a leverage for each separate position, and uses it for orders that add to the position', async () => {
  await testExchange.setMarginMode({ isIsolated: true, isSeparate: true });
  const isolated = { positionType: 2 };
  await openPositionAt(60_000, '500', 'BUY', isolated);
  await openPositionAt(60_000, '300', 'BUY', isolated);
  const [{ id: positionId }] = await testExchange.positions();
  // The ID limits the change to the first position. As a long position it takes `nowLevel`, and
  // the second one stays at 20x.
  const body = { contractId: 1, nowLevel: '10', sellLeverage: '20', positionId };
  expect((await request('user/level_edit', body)).code).toBe('0');
  expect(await testExchange.positions()).toMatchObject([
    { leverageLevel: 10 },
    { leverageLevel: 20 },
  ]);
  // Without `positionId`, this order would open a third position in separate mode. With it, 500 +
  // 100 = 600.
  await openPositionAt(60_000, '100', 'BUY', { ...isolated, positionId, leverageLevel: 10 });
  expect(await testExchange.positions()).toMatchObject([{ positionVolume: '600' }, {}]);
});

test('replaces earlier targets, and closes all or a part of the position at a target or trailing stop', async () => {
  await openPositionAt(60_000, '1000');
  const create = (...orderList: object[]) =>
    request('order/condition_create', {
      contractId: 1,
      positionType: 1,
      leverageLevel: 20,
      side: 'SELL',
      orderUnit: 2,
      orderList,
    });
  const target = {
    isBatch: 0,
    type: OrderKind.market,
    price: 0,
    volume: '1000',
    tagPriceTrigger: 0,
  };
  // A take-profit for a long position has to be above the market, which is at 59,995 here.
  expect(
    (await create({ ...target, triggerType: TriggerKind.takeProfit, triggerPrice: '59000' })).code,
  ).toBe('32013');
  await create({ ...target, triggerType: TriggerKind.stopLoss, triggerPrice: '58000' });
  // Replaces the stop-loss at 58,000, so only this one is left.
  await create({ ...target, triggerType: TriggerKind.stopLoss, triggerPrice: '59000' });
  await create({
    ...target,
    triggerType: TriggerKind.takeProfit,
    triggerPrice: '61000',
    isBatch: 1,
    volume: '400',
  });
  await create({
    triggerType: TriggerKind.trailing,
    trailCallbackType: 1,
    trailCallbackRatio: '0.01',
    volume: '100',
    type: OrderKind.market,
    price: 0,
    triggerPrice: 0,
  });
  // The stop-loss at 59,000, the partial take-profit and the trailing stop remain.
  expect(await testExchange.triggers()).toHaveLength(3);
  expect(await testExchange.positions()).toMatchObject([
    { triggerMinPrice: '61000', triggerMaxPrice: '59000' },
  ]);

  // Passes the take-profit at 61,000, which closes 400 of the 1,000 contracts. It also sets the
  // peak for the trailing stop.
  testExchange.setPrice(61_010);
  expect(await testExchange.positions()).toMatchObject([{ positionVolume: '600' }]);
  // One percent below the peak of 61,010 is 60,399.90, so the trailing stop closes its 100
  // contracts.
  testExchange.setPrice(60_300);
  expect(await testExchange.positions()).toMatchObject([{ positionVolume: '500' }]);
  // The stop-loss was created for 1,000 contracts but closes the 500 that are left.
  testExchange.setPrice(58_900);
  expect(await testExchange.positions()).toEqual([]);
  expect(await testExchange.triggers()).toEqual([]);
});

test('liquidates all cross positions together at the displayed liquidation price', async () => {
  await openPositionAt(60_000, '5000');
  await placeOrder({ contractId: 2, type: OrderKind.market, side: 'SELL', volume: '1000' });
  const [bitcoin] = await testExchange.positions();
  expect(Number(bitcoin.reducePrice)).toBeGreaterThan(53_000);
  // Checks both sides of the displayed price: 200 above it both positions survive, 200 below it
  // both are gone, including the one in the other contract.
  testExchange.setPrice(Number(bitcoin.reducePrice) + 200, { isMark: true });
  expect(await testExchange.positions()).toHaveLength(2);
  testExchange.setPrice(Number(bitcoin.reducePrice) - 200, { isMark: true });
  expect(await testExchange.positions()).toEqual([]);
  const { walletBalance, availableForOpen } = await testExchange.usdtAccount();
  expect(Number(walletBalance)).toBeGreaterThan(0);
  // With no positions left, no margin is held back and the whole balance is available.
  expect(availableForOpen).toBe(walletBalance);
});

test('keeps the net result of both sides when a hedge is liquidated', async () => {
  await openPositionAt(60_000, '5000');
  await openPositionAt(61_000, '2000', 'SELL');
  // Read after both positions are open, so the opening fees are already deducted and don't appear
  // in the expected balance.
  const before = Number((await testExchange.usdtAccount()).walletBalance);
  const [{ reducePrice }, short] = await testExchange.positions();
  // Cross positions in the same contract share one balance, so both sides have the same
  // liquidation price.
  expect(short.reducePrice).toBe(reducePrice);
  const price = Number(reducePrice);
  // The loss of the long position alone exceeds the balance.
  expect((60_000 - price) * 0.5).toBeGreaterThan(before);
  testExchange.setPrice(price - 1, { isMark: true });
  expect(await testExchange.positions()).toEqual([]);
  // Loss on 0.5 BTC long, profit on 0.2 BTC short and a fee of 0.05% on all 0.7 BTC. Everything is
  // settled at the displayed price, although the mark price is 1 lower.
  const expectedBalance =
    before - (60_000 - price) * 0.5 + (61_000 - price) * 0.2 - price * 0.7 * 0.0005;
  expect(Number((await testExchange.usdtAccount()).walletBalance)).toBeCloseTo(expectedBalance, 8);
});

test('never liquidates a long and a short position of the same size', async () => {
  await openPositionAt(60_000, '3000');
  // The volume here matches the value of the long position, not its number of contracts: 0.3 BTC ×
  // 60,000 = 18,000 USDT.
  await placeOrder({ type: OrderKind.market, side: 'SELL', volume: '18000' });
  // At 40,000 the long side loses about 6,000 and the short side gains as much, so the net result
  // hardly moves in either direction.
  for (const price of [40_000, 90_000]) testExchange.setPrice(price);
  expect(await testExchange.positions()).toHaveLength(2);
});

test('allows transfers only of money that no position needs', async () => {
  await openPositionAt(60_000, '5000');
  const { server, futuresAccount } = testExchange;
  const walletCoin = {
    account: futuresAccount().account,
    wallet: 'futures',
    coin: 'USDT',
  } as const;
  const { availableForOpen } = await testExchange.usdtAccount();
  // The ledger, which decides what can be transferred, has to agree to the last digit with the
  // amount that the account displays.
  expect(server.exchange().ledger.available(walletCoin).toString()).toBe(availableForOpen);
});
