import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { beginScenario } from '../../scenarios';
import { startTestExchange } from '../../testing';

const MONDAY = Date.UTC(2026, 2, 2, 10);
const server = await startTestExchange({ seed: 4, now: () => MONDAY });
const SECOND_USER = '10000002';

beforeEach(() => server.reset());
afterAll(() => server.close());

const request = (path: string, body?: object | null) =>
  server.requestData(`api/earn/${path}`, body, SECOND_USER);
const codeOf = async (path: string, body: object, uid = SECOND_USER) =>
  (await server.request(`api/earn/${path}`, body, uid)).code;
const moveClockTo = (time: number) =>
  server.exchange().clock.advance(time - server.exchange().now());

const agree = () => request('consent/confirm', {});
const apply = (productId: string, applyQuantity: string, overrides = {}) =>
  request('position/apply', {
    productId,
    applyQuantity,
    symbol: 'USDT',
    autoSubscribe: false,
    ...overrides,
  });
const redeem = (positionId: string, redeemAmount: number) =>
  request('position/redeem', { positionId, redeemAmount });
const positionOf = (positionId: string) => request(`position/detail?positionId=${positionId}`);
const transactionsOf = async (positionId: string) => {
  const page = { positionId, type: 'ALL', current: 1, size: 10 };
  const { records } = await request('position/transaction-history', page);
  return records.map(
    (record: Record<string, string>) => `${record.transactionType} ${record.amount}`,
  );
};
const spotBalance = () => {
  const account = server.exchange().accounts.find(SECOND_USER);
  if (!account) throw new Error(`The exchange has no account ${SECOND_USER}`);
  return server
    .exchange()
    .ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' })
    .free.toString();
};

/** IDs of the USDT products. `WEEK` and `MONTH` have fixed terms of 7 and 30 days. */
const [FLEXIBLE, WEEK, MONTH, OPENS_SOON, CLOSED] = [
  '1001',
  '1002',
  '1003',
  '1004',
  '1005',
] as const;

test('rejects purchases and transfers until the user has agreed to the risks', async () => {
  const purchase = { productId: FLEXIBLE, applyQuantity: '5', symbol: 'USDT' };
  const transfer = { transferType: 'wallet_to_earn', coinSymbol: 'USDT', amount: 5 };
  expect(await codeOf('position/apply', purchase)).toBe('37001');
  expect((await server.request('spot/api/contract/co_transfer', transfer, SECOND_USER)).code).toBe(
    '33002',
  );
  expect((await request('product/transfer-assets')).opened).toBe(false);
  await agree();
  expect((await request('product/transfer-assets')).opened).toBe(true);
  expect((await apply(FLEXIBLE, '5')).totalAmount).toBe('5');
  await server.requestData('spot/api/contract/co_transfer', transfer, SECOND_USER);
  expect(await request('position/list')).toMatchObject([{ totalAmount: '10' }]);
});

test('rejects purchases while earn is not offered, but still redeems positions', async () => {
  await agree();
  const { positionId } = await apply(FLEXIBLE, '10');
  beginScenario(server.exchange(), 'earn', { offered: false });
  const purchase = { productId: FLEXIBLE, applyQuantity: '5', symbol: 'USDT' };
  expect(await codeOf('position/apply', purchase)).toBe('33002');
  await redeem(positionId, 10);
  expect(await request('position/list')).toEqual([]);
});

test('pays flexible interest for whole days, and adds it to the position', async () => {
  await agree();
  const { positionId } = await apply(FLEXIBLE, '1000');
  const income = async () => (await positionOf(positionId)).yesterdayIncome;
  await moveClockTo(MONDAY + DAY);
  expect(await income()).toBe('0');
  await moveClockTo(MONDAY + 2 * DAY);
  expect(await income()).toBe('0.1369863');
  await moveClockTo(Date.UTC(2026, 2, 5, 12));
  expect(await income()).toBe('0.13700506');
  await redeem(positionId, 400);
  expect(await positionOf(positionId)).toMatchObject({
    totalAmount: '600.27399136',
    cumulativeIncome: '0.27399136',
    yesterdayIncome: '0.13700506',
  });
  expect((await request('account/summary')).yesterdayIncome).toBe('0.13700506');
  await moveClockTo(MONDAY + 4 * DAY);
  expect(await income()).toBe('0.08222931');
  expect(await transactionsOf(positionId)).toEqual([
    'INTEREST_REPAY 0.08222931',
    'PRINCIPAL_REPAY 400',
    'INTEREST_REPAY 0.13700506',
    'INTEREST_REPAY 0.1369863',
    'SUBSCRIBE 1000',
  ]);
});

test('pays fixed interest at the end of the term, and none on what was redeemed early', async () => {
  await agree();
  const before = Number(spotBalance());
  const { positionId, principalReleaseTime } = await apply(WEEK, '1000');
  expect(principalReleaseTime).toBe('2026-03-10T00:00:00.000Z');
  await redeem(positionId, 400);
  await moveClockTo(Date.UTC(2026, 2, 10));
  expect(await transactionsOf(positionId)).toEqual([
    'PRINCIPAL_AND_INTEREST_REPAY 600.84',
    'PRINCIPAL_REPAY 400',
    'SUBSCRIBE 1000',
  ]);
  expect(Number(spotBalance())).toBeCloseTo(before + 0.84, 8);
  expect(await request('position/list')).toEqual([]);
  expect(await positionOf(positionId)).toMatchObject({
    status: 'REDEEMED',
    cumulativeIncome: '0.84',
  });
});

test('reinvests principal and interest in the next term, and allows redemption from then on', async () => {
  await agree();
  const { positionId } = await apply(WEEK, '1000', { autoSubscribe: true });
  await moveClockTo(MONDAY + 20 * DAY);
  const { totalAmount } = await positionOf(positionId);
  expect(totalAmount).toBe('1002.80196');
  await redeem(positionId, Number(totalAmount));
  expect(await request('position/list')).toEqual([]);
});

test('opens and closes products automatically, and enforces their limits', async () => {
  await agree();
  const purchase = { symbol: 'USDT', applyQuantity: '600' };
  const buy = (productId: string, overrides = {}) =>
    codeOf('position/apply', { ...purchase, productId, ...overrides });
  expect(await buy(OPENS_SOON)).toBe('37002');
  expect(await buy(CLOSED)).toBe('37002');
  server.exchange().clock.advance(5 * MINUTE);
  expect(await buy(OPENS_SOON)).toBe('0');
  expect(await buy(MONTH, { applyQuantity: '99' })).toBe('37003');
  expect(await buy(OPENS_SOON, { applyQuantity: '9400.01' })).toBe('37004');
  beginScenario(server.exchange(), 'earn product closed', { productId: MONTH });
  expect(await buy(MONTH)).toBe('37002');
});

test('redeems or refuses each position of a batch separately, and never those of other users', async () => {
  await agree();
  const [flexible, locked] = [
    await apply(FLEXIBLE, '50'),
    await apply('1032', '0.5', { symbol: 'ETH' }),
  ];
  const items = [
    { positionId: Number(flexible.positionId), redeemAmount: 20 },
    { positionId: Number(locked.positionId), redeemAmount: 0.5 },
    // Belongs to the first demo account.
    { positionId: '10001', redeemAmount: 1 },
  ];
  const { results } = await request('position/batch-redeem', { items });
  expect(results.map((result: { status: string }) => result.status)).toEqual([
    'SUCCESS',
    'FAILED',
    'FAILED',
  ]);
  expect((await positionOf(flexible.positionId)).totalAmount).toBe('30');
});

test('keeps a slow redemption pending for a minute', async () => {
  await agree();
  const { positionId } = await apply(FLEXIBLE, '50');
  const before = Number(spotBalance());
  beginScenario(server.exchange(), 'earn redemption under way', {});
  await redeem(positionId, 50);
  const latest = async () =>
    (await request('position/transaction-history', { positionId, type: 'PRINCIPAL_REPAY' }))
      .records[0];
  expect(await latest()).toMatchObject({ status: 'PENDING' });
  expect(Number(spotBalance())).toBe(before);
  server.exchange().clock.advance(MINUTE);
  expect(await latest()).toMatchObject({ status: 'SUCCESS' });
  expect(Number(spotBalance())).toBe(before + 50);
});

test('subscribes idle coins twice a day if this is switched on', async () => {
  await agree();
  const configure = (type: string, enabled: boolean, symbol?: string) =>
    request('auto-subscribe/config', { type, enabled, symbol });
  const states = async () => {
    const { globalEnabled, symbols } = await request('auto-subscribe/list/status');
    const enabled = symbols.filter((setting: { enabled: boolean }) => setting.enabled);
    return [globalEnabled, enabled.map((setting: { symbol: string }) => setting.symbol).join()];
  };
  await configure('GLOBAL', true);
  await configure('SYMBOL', false, 'ETH');
  expect(await states()).toEqual([false, 'USDT,USDC,BTC,SOL']);
  await configure('GLOBAL', false);
  await configure('SYMBOL', true, 'USDT');
  expect(await states()).toEqual([false, 'USDT']);
  server.exchange().clock.advance(5 * HOUR);
  expect(await request('position/list')).toEqual([]);
  server.exchange().clock.advance(HOUR);
  expect(await request('position/list')).toMatchObject([
    { symbol: 'USDT', totalAmount: '12500.5' },
  ]);
  expect(spotBalance()).toBe('0');
});

test('gives the first demo account a month of interest and a term that is nearly over', async () => {
  const list = await server.requestData('api/earn/position/list');
  expect(list).toMatchObject([
    { productType: 'FLEXIBLE', settleSymbol: 'USDT' },
    { productType: 'FIXED', totalAmount: '500' },
  ]);
  expect(Number(list[0].cumulativeIncome)).toBeCloseTo(29 * 0.1372, 1);
  const page = { positionId: list[0].positionId, current: 3, size: 10 };
  const third = await server.requestData('api/earn/position/interest-settlement', page);
  expect(third).toMatchObject({ total: 29, current: 3, records: { length: 9 } });
});
