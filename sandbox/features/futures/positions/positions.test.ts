import { afterAll, beforeEach, expect, test } from 'vitest';
import { startTradingDay } from '../testing';

const day = await startTradingDay();
const { order, ask } = day;
beforeEach(() => {
  day.reset();
  day.price(60_000);
});
afterAll(() => day.server.close());

/** Opens at exactly this price, from one tick beyond it. */
async function openAt(price: number, volume: string, side = 'BUY', more: object = {}) {
  const tick = side === 'BUY' ? 1 : -1;
  day.price(price + 5 * tick);
  await order({ price, volume, side, ...more });
  day.price(price - 5 * tick);
}

test('orders of one side merge, or make positions of their own', async () => {
  await openAt(60_000, '500');
  await openAt(58_000, '300');
  expect(await day.positions()).toMatchObject([{ positionVolume: '800', openAvgPrice: '59250' }]);
  expect((await day.setMode(1, 2)).code).toBe('32008');

  await ask('order/close_all_position');
  await day.setMode(2, 2);
  const isolated = { positionType: 2 };
  await openAt(60_000, '500', 'BUY', isolated);
  await openAt(58_000, '300', 'BUY', isolated);
  const [first, second] = await day.positions();
  expect([first.openAvgPrice, second.openAvgPrice]).toEqual(['60000', '58000']);
  await ask('order/close_all_position', { contractId: 1, positionId: first.id });
  expect(await day.positions()).toMatchObject([{ id: second.id, positionVolume: '300' }]);
});

test('an average price that does not end costs nobody anything', async () => {
  await openAt(60_000, '1000');
  await openAt(59_000, '2000');
  await openAt(60_000, '3000', 'SELL', { open: 'CLOSE' });
  const { data } = await ask('position/history_position_list', { page: 1, limit: 1 });
  // 0.3 BTC were bought for 17,800 USDT and sold for 18,000.
  expect(Math.abs(Number(data.positionList[0].closeProfit) - 200)).toBeLessThan(1e-12);
});

test('in one-way mode a larger order turns the position round', async () => {
  const settings = { positionModel: 1, expireTime: 14 };
  await ask('user/edit_user_page_config', settings);
  await openAt(60_000, '5000');
  // It needs margin for the 3,000 contracts beyond the position only.
  await order({ side: 'SELL', price: 60_000, volume: '8000' });
  day.price(60_005);
  expect(await day.positions()).toMatchObject([{ orderSide: 'SELL', positionVolume: '3000' }]);
  expect((await ask('user/edit_user_page_config', { ...settings, positionModel: 2 })).code).toBe(
    '32008',
  );
});

test('margin moves in and out of an isolated position within its bounds', async () => {
  await day.setMode(2);
  await openAt(60_000, '5000', 'BUY', { positionType: 2 });
  const [{ id }] = await day.positions();
  const change = (type: number, amount: string) =>
    ask('position/change_position_margin', { type, contractId: 1, positionId: String(id), amount });
  expect((await change(2, '-50')).code).toBe('32011');
  expect((await change(1, '2000')).code).toBe('10001');
  expect((await change(1, '500')).code).toBe('0');
  day.price(59_600, { isMark: true });
  expect(await day.positions()).toMatchObject([
    { openAmount: '2000', reducePrice: '56267.26', canSubMarginAmount: '310' },
  ]);
  expect((await change(2, '-320')).code).toBe('32011');
  // The price has moved a little since the user has seen what there is.
  expect((await change(2, '-311')).code).toBe('0');
  expect(await day.money()).toMatchObject({ isolateMargin: '1690' });
});

test('less leverage takes margin, and opening orders hold it where it is', async () => {
  await openAt(60_000, '500');
  const lever = (level: number) =>
    ask('user/level_edit', { contractId: 1, nowLevel: String(level), sellLeverage: String(level) });
  expect((await lever(1)).code).toBe('10001');
  expect((await lever(10)).code).toBe('0');
  expect(await day.positions()).toMatchObject([{ leverageLevel: 10, openAmount: '300' }]);
  await order({ price: 59_000, volume: '10', leverageLevel: 10 });
  expect((await lever(20)).code).toBe('32014');
  expect((await lever(126)).code).toBe('32009');
});

test('positions that are held apart have a leverage each, which what is added takes over', async () => {
  await day.setMode(2, 2);
  const isolated = { positionType: 2 };
  await openAt(60_000, '500', 'BUY', isolated);
  await openAt(60_000, '300', 'BUY', isolated);
  const [{ id: positionId }] = await day.positions();
  const body = { contractId: 1, nowLevel: '10', sellLeverage: '20', positionId };
  expect((await ask('user/level_edit', body)).code).toBe('0');
  expect(await day.positions()).toMatchObject([{ leverageLevel: 10 }, { leverageLevel: 20 }]);
  await openAt(60_000, '100', 'BUY', { ...isolated, positionId, leverageLevel: 10 });
  expect(await day.positions()).toMatchObject([{ positionVolume: '600' }, {}]);
});

test('targets close all or a part, replace each other and follow the price', async () => {
  await openAt(60_000, '1000');
  const create = (...orderList: object[]) =>
    ask('order/condition_create', {
      contractId: 1,
      positionType: 1,
      leverageLevel: 20,
      side: 'SELL',
      orderUnit: 2,
      orderList,
    });
  const target = { isBatch: 0, type: 2, price: 0, volume: '1000', tagPriceTrigger: 0 };
  expect((await create({ ...target, triggerType: 2, triggerPrice: '59000' })).code).toBe('32013');
  await create({ ...target, triggerType: 1, triggerPrice: '58000' });
  await create({ ...target, triggerType: 1, triggerPrice: '59000' });
  await create({ ...target, triggerType: 2, triggerPrice: '61000', isBatch: 1, volume: '400' });
  await create({
    triggerType: 6,
    trailCallbackType: 1,
    trailCallbackRatio: '0.01',
    volume: '100',
    type: 2,
    price: 0,
    triggerPrice: 0,
  });
  expect(await day.triggers()).toHaveLength(3);
  expect(await day.positions()).toMatchObject([
    { triggerMinPrice: '61000', triggerMaxPrice: '59000' },
  ]);

  day.price(61_010);
  expect(await day.positions()).toMatchObject([{ positionVolume: '600' }]);
  day.price(60_300);
  expect(await day.positions()).toMatchObject([{ positionVolume: '500' }]);
  day.price(58_900);
  expect(await day.positions()).toEqual([]);
  expect(await day.triggers()).toEqual([]);
});

test('cross positions fall together at the price that was told', async () => {
  await openAt(60_000, '5000');
  await order({ contractId: 2, type: 2, side: 'SELL', volume: '1000' });
  const [bitcoin] = await day.positions();
  expect(Number(bitcoin.reducePrice)).toBeGreaterThan(53_000);
  day.price(Number(bitcoin.reducePrice) + 200, { isMark: true });
  expect(await day.positions()).toHaveLength(2);
  day.price(Number(bitcoin.reducePrice) - 200, { isMark: true });
  expect(await day.positions()).toEqual([]);
  const { walletBalance, availableForOpen } = await day.money();
  expect(Number(walletBalance)).toBeGreaterThan(0);
  expect(availableForOpen).toBe(walletBalance);
});

test('a liquidated hedge leaves what both sides come to', async () => {
  await openAt(60_000, '5000');
  await openAt(61_000, '2000', 'SELL');
  const before = Number((await day.money()).walletBalance);
  const [{ reducePrice }, short] = await day.positions();
  expect(short.reducePrice).toBe(reducePrice);
  const price = Number(reducePrice);
  expect((60_000 - price) * 0.5).toBeGreaterThan(before);
  day.price(price - 1, { isMark: true });
  expect(await day.positions()).toEqual([]);
  const left = before - (60_000 - price) * 0.5 + (61_000 - price) * 0.2 - price * 0.7 * 0.0005;
  expect(Number((await day.money()).walletBalance)).toBeCloseTo(left, 8);
});

test('a long and a short of the same size hold each other', async () => {
  await openAt(60_000, '3000');
  await order({ type: 2, side: 'SELL', volume: '18000' });
  for (const price of [40_000, 90_000]) day.price(price);
  expect(await day.positions()).toHaveLength(2);
});

test('only what no position needs can be taken out', async () => {
  await openAt(60_000, '5000');
  const { server, desk } = day;
  const place = { account: desk().account, wallet: 'futures', coin: 'USDT' } as const;
  const { availableForOpen } = await day.money();
  expect(server.exchange().ledger.available(place).toString()).toBe(availableForOpen);
});
