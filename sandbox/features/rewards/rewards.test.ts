import { afterEach, beforeEach, expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { beginScenario } from '../../scenarios';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { startTestExchange, type TestExchange } from '../../testing';
import { MARKET_BUY } from '../futures/testing';
import { giveCoupon } from './Coupon';

let server: TestExchange;

beforeEach(async () => {
  server = await startTestExchange();
});
afterEach(() => server.close());

const ask = (path: string, body?: object) => server.request(path, body);

const give = (type: string, value: string) =>
  giveCoupon(server.exchange(), accountFromOptions(server.exchange(), {}), {
    type,
    value: new Decimal(value),
  }).id;
const activate = async (id: string) =>
  (await ask(`benefit/benefits/activeCoupon?couponId=${id}`)).code;

test('uses an activated coupon as the futures bonus until the next coupon replaces it', async () => {
  const first = give('COUPON_TRIAL_FUNDS', '100');
  expect(await activate(first)).toBe('0');
  expect(await activate(first)).toBe('36001');
  const bonus = await ask('futures/api/api/bonus/get_active_bonus');
  expect(bonus.data).toMatchObject({ couponId: first, availableBonus: '100' });

  const second = give('COUPON_DEDUCTION', '20');
  expect(await activate(second)).toBe('0');
  const { data } = await ask('benefit/benefits/getAllCoupon', {});
  expect(data.items.map(({ id, status }: { id: string; status: number }) => [id, status])).toEqual([
    [second, 3],
    [first, 6],
  ]);
  expect(await activate(give('COUPON_TRADING_BONUS', '5'))).toBe('36003');

  expect(await activate(give('COUPON_DEDUCTION', '30'))).toBe('0');
  const deductionCoupons = await ask('benefit/benefits/getAllCoupon', { type: 'COUPON_DEDUCTION' });
  expect(deductionCoupons.data.items.map(({ status }: { status: number }) => status)).toEqual([
    3, 6,
  ]);
});

test("refuses to activate a coupon that can't be used, and returns the reason", async () => {
  expect(await activate(give('COUPON_TRIAL_FUNDS', '999999'))).toBe('36002');
  beginScenario(server.exchange(), 'trial funds', { frozen: '5' });
  expect(await activate(give('COUPON_SUPER_TRIAL_FUNDS', '5'))).toBe('33005');
});

test('counts trades towards a task, and pays its reward once', async () => {
  const claim = async () => (await ask('benefit/task/claim', { id: 1, taskSubType: 1 })).code;
  expect(await claim()).toBe('36004');
  await ask('futures/api/order/order_create', { ...MARKET_BUY, volume: '20000' });
  const [task] = (await ask('benefit/task/list?type=1&taskType=futures')).data;
  expect(task).toMatchObject({ status: 2, claimed: 0 });
  expect([await claim(), await claim()]).toEqual(['0', '36004']);
  const { items } = (await ask('benefit/benefits/getAllCoupon', { type: 'COUPON_TRIAL_FUNDS' }))
    .data;
  expect(items).toMatchObject([{ couponValue: '10', status: 1 }]);
});
