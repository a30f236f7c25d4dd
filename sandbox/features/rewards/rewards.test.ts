import { afterEach, beforeEach, expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { COUPON_STATUS } from '@/lib/rewards';
import { refusals } from '../../http/refusals';
import { beginScenario } from '../../scenarios';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { startTestExchange, type TestExchange } from '../../testing';
import { MARKET_BUY } from '../futures/testing';
import { giveCoupon } from './Coupon';

const TASK_COMPLETED = 2;

let server: TestExchange;

beforeEach(async () => {
  server = await startTestExchange();
});
afterEach(() => server.close());

const request = (path: string, body?: object) => server.request(path, body);

const give = (type: string, value: string) =>
  giveCoupon(server.exchange(), accountFromOptions(server.exchange(), {}), {
    type,
    value: new Decimal(value),
  }).id;
const activate = async (id: string) =>
  (await request(`benefit/benefits/activeCoupon?couponId=${id}`)).code;

test('uses an activated coupon as the futures bonus until the next coupon replaces it', async () => {
  const first = give('COUPON_TRIAL_FUNDS', '100');
  expect(await activate(first)).toBe('0');
  expect(await activate(first)).toBe(refusals.couponNotReady().code);
  const bonus = await request('futures/api/api/bonus/get_active_bonus');
  expect(bonus.data).toMatchObject({ couponId: first, availableBonus: '100' });

  const second = give('COUPON_DEDUCTION', '20');
  expect(await activate(second)).toBe('0');
  const { data } = await request('benefit/benefits/getAllCoupon', {});
  expect(data.items.map(({ id, status }: { id: string; status: number }) => [id, status])).toEqual([
    [second, COUPON_STATUS.inUse],
    [first, COUPON_STATUS.recycled],
  ]);
  expect(await activate(give('COUPON_TRADING_BONUS', '5'))).toBe(refusals.deductionInUse().code);

  expect(await activate(give('COUPON_DEDUCTION', '30'))).toBe('0');
  const deductionCoupons = await request('benefit/benefits/getAllCoupon', {
    type: 'COUPON_DEDUCTION',
  });
  expect(deductionCoupons.data.items.map(({ status }: { status: number }) => status)).toEqual([
    COUPON_STATUS.inUse,
    COUPON_STATUS.recycled,
  ]);
});

test("refuses to activate a coupon that can't be used, and returns the reason", async () => {
  expect(await activate(give('COUPON_TRIAL_FUNDS', '999999'))).toBe(
    refusals.tooLittleForTrial().code,
  );
  beginScenario(server.exchange(), 'trial funds', { frozen: '5' });
  expect(await activate(give('COUPON_SUPER_TRIAL_FUNDS', '5'))).toBe(
    refusals.trialFundsInUse().code,
  );
});

test('counts trades towards a task, and pays its reward once', async () => {
  const claim = async () => (await request('benefit/task/claim', { id: 1, taskSubType: 1 })).code;
  expect(await claim()).toBe(refusals.rewardNotReady().code);
  await request('futures/api/order/order_create', { ...MARKET_BUY, volume: '20000' });
  const [task] = (await request('benefit/task/list?type=1&taskType=futures')).data;
  expect(task).toMatchObject({ status: TASK_COMPLETED, claimed: 0 });
  expect([await claim(), await claim()]).toEqual(['0', refusals.rewardNotReady().code]);
  const { items } = (await request('benefit/benefits/getAllCoupon', { type: 'COUPON_TRIAL_FUNDS' }))
    .data;
  expect(items).toMatchObject([{ couponValue: '10', status: COUPON_STATUS.init }]);
});
