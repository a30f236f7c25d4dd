import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY } from '@/lib/dates';
import { beginScenario } from '../../../scenarios';
import { payFunding } from '../positions/funding';
import { pulse } from '../pulse';
import { startTradingDay } from '../testing';
import { endExpired } from './activeBonus';

const day = await startTradingDay();
beforeEach(() => {
  day.reset();
  day.price(60_000);
});
afterAll(() => day.server.close());

const begin = (name: string, options = {}) => beginScenario(day.server.exchange(), name, options);

async function told(path: string) {
  const response = await fetch(`${day.server.url}/futures/api/api/${path}`, {
    headers: { 'raduvaza-token': day.server.signIn() },
  });
  return (await response.json()).data;
}
const bonus = () => told('bonus/get_active_bonus');

/** Margin 48, and 0.192 for whoever waits. */
const ORDER = { price: 60_000, volume: '160' };

/** Lets the market come to an order, so that it is filled at its own price. */
async function filled(order: { price: number; side?: string; [field: string]: unknown }) {
  const above = order.side === 'SELL' ? -10 : 10;
  day.price(order.price + above);
  const answer = await day.order(order);
  day.price(order.price - above);
  return answer;
}

test('a bonus pays its share of a margin, and has it back with the cancelled order', async () => {
  begin('trial funds', { amount: '100' });
  const order = { ...ORDER, price: 50_000, marginSource: 'TRIAL_AND_PRINCIPAL' };
  const { data } = await day.order(order);
  expect(await day.money()).toMatchObject({ lockAmount: '20', availableForOpen: '2980' });
  expect(await bonus()).toMatchObject({ availableAmount: '80', frozenAmount: '20' });
  await day.ask('order/order_cancel_v2', {
    orderId: data.orderId,
    isConditionOrder: true,
    isStandardOrder: true,
  });
  expect(await bonus()).toMatchObject({ availableAmount: '100', frozenAmount: '0' });
  expect((await day.money()).availableForOpen).toBe('3000');
  const { list } = await told('bonus/get_deduction_summary');
  expect(list.map(({ deductType }: { deductType: string }) => deductType)).toEqual([
    'ORDER_UNLOCK',
    'ORDER_LOCK',
  ]);
});

test('without a bonus nothing is opened that counts on one', async () => {
  expect((await day.order({ ...ORDER, marginSource: 'TRIAL_AND_PRINCIPAL' })).code).toBe('32015');
});

test.each([
  // A fee of 0.192 to open, one of 0.1888 to close and a loss of 16.
  ['trial funds', { marginSource: 'TRIAL_AND_PRINCIPAL' }, '2991.6192', '92'],
  ['super trial funds', { marginSource: 'TRIAL_AND_PRINCIPAL' }, '2991.8096', '91.8096'],
  ['trading bonus', { marginSource: 'TRADING_BONUS' }, '3000', '83.6192'],
  ['trading bonus', { marginSource: 'PRINCIPAL_ONLY' }, '2983.6192', '100'],
])('%s with %o pay their part of fees and losses', async (name, source, balance, left) => {
  begin(name, { amount: '100' });
  await filled({ ...ORDER, ...source });
  expect(await day.positions()).toMatchObject([{ positionVolume: '160', openAmount: '48' }]);
  const [{ id }] = await day.positions();
  await filled({ open: 'CLOSE', side: 'SELL', price: 59_000, volume: '160', positionId: id });
  expect(await day.positions()).toEqual([]);
  expect((await day.money()).walletBalance).toBe(balance);
  expect((await bonus()).availableAmount).toBe(left);
});

test('all of the trial funds is used, to the last digit, with any leverage', async () => {
  begin('trial funds', { amount: '10', leverage: '10' });
  await filled({ ...ORDER, marginSource: 'TRIAL_AND_PRINCIPAL' });
  expect(await bonus()).toMatchObject({ availableAmount: '0', frozenAmount: '10' });
});

test('what a bonus does not allow is refused, and opens nothing', async () => {
  begin('trading bonus', { contracts: 'ETHUSDT' });
  const source = { marginSource: 'TRADING_BONUS' };
  expect((await day.order({ ...ORDER, ...source })).code).toBe('32015');
  begin('trading bonus', { leverage: '10' });
  expect((await day.order({ ...ORDER, ...source })).code).toBe('32015');
  begin('trading bonus', { amount: '48.4' });
  expect((await day.order({ ...ORDER, ...source })).code).toBe('10001');
  expect(await day.positions()).toEqual([]);
});

test('a position of a bonus stands beside the user’s own, and orders find the right one', async () => {
  begin('trial funds', { amount: '100' });
  await filled({ ...ORDER, marginSource: 'TRIAL_AND_PRINCIPAL' });
  await filled({ ...ORDER, marginSource: 'PRINCIPAL_ONLY' });
  const [byBonus, own] = await day.positions();
  expect([byBonus.mergeSplitMode, own.mergeSplitMode]).toEqual([2, 1]);
  const volumes = async () =>
    (await day.positions()).map(({ positionVolume }: typeof own) => positionVolume);

  await filled({ ...ORDER, open: 'CLOSE', side: 'SELL', volume: '60' });
  expect(await volumes()).toEqual(['160', '100']);
  const beyond = { ...ORDER, open: 'CLOSE', side: 'SELL', volume: '101' };
  expect((await day.order(beyond)).code).toBe('32006');
  await filled({ ...ORDER, positionId: byBonus.id, volume: '40' });
  expect(await volumes()).toEqual(['200', '100']);
  const target = { isBatch: 0, triggerType: 1, type: 2, price: 0, volume: '100' };
  await day.ask('order/condition_create', {
    contractId: 1,
    side: 'SELL',
    orderList: [{ ...target, triggerPrice: '59000' }],
  });
  expect(await day.triggers()).toMatchObject([{ positionId: own.id }]);
});

test('funding takes the user’s part of a margin, and never makes money of a bonus', async () => {
  begin('trial funds', { amount: '3000' });
  await day.setMode(2);
  const order = { ...ORDER, positionType: 2, marginSource: 'TRIAL_AND_PRINCIPAL' };
  await filled({ ...order, volume: '19500' });
  const funding = Date.UTC(2026, 4, 20, 16);
  for (let round = 0; round < 1000; round++) payFunding(day.desk(), funding);
  expect(await day.money()).toMatchObject({ walletBalance: '0', availableForOpen: '0' });
});

test('its time ends a bonus, and with it what it has paid for', async () => {
  begin('trading bonus', { amount: '100', days: '1' });
  await filled({ ...ORDER, marginSource: 'TRADING_BONUS' } as typeof ORDER);
  expect(await day.positions()).toHaveLength(1);
  day.setTime(Date.UTC(2026, 4, 20, 12) + DAY);
  day.price(60_000);
  pulse(day.server.exchange());
  endExpired(day.server.exchange());
  expect(await bonus()).toBeNull();
  expect(await day.positions()).toEqual([]);
  const { list } = await told('bonus/get_deduction_summary');
  expect(list[0]).toMatchObject({ deductType: 'TRIAL_EXPIRE_CLEAR' });
});

test('a coupon pays a part of the fees until it is used up', async () => {
  begin('fee coupon', { amount: '0.15' });
  for (let order = 0; order < 2; order++) await filled(ORDER);
  expect((await day.money()).walletBalance).toBe('2999.766');
  const { list } = await told('coupon_deduction/get_deduction_summary');
  expect(list[0]).toMatchObject({ deductType: 'TRADE_FEE', bonusRemaining: '0' });
  expect(await told('coupon_deduction/get_active_coupon')).toBeNull();
});
