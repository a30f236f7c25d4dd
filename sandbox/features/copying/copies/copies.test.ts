import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { beginScenario } from '../../../scenarios';
import { dayProfits, toUtcDay } from '../../assets/accounts/dayProfits';
import { COPY_TERMS, FOLLOWER, LEADER, startCopyingTestExchange } from '../testing';

const day = await startCopyingTestExchange();
const { server, ask, dataOf, lead, sell, copy, letLead } = day;
const spotOf = (uid: string) => day.spotOf(uid).toString();

beforeEach(() => day.begin());
afterAll(() => server.close());

const asked = `leaderUid=${LEADER}&page=1&pageSize=10`;
const positions = () => dataOf(`follower/contract/current/position?${asked}`);
const brief = () => dataOf(`follower/brief?leaderUid=${LEADER}`);

test("copies the lead trader's trades, with profits, fees and a profit share that add up", async () => {
  letLead();
  expect((await copy('1000')).code).toBe('0');
  expect(spotOf(FOLLOWER)).toBe('11500.5');
  await lead(60_000, '1000');
  expect(await positions()).toMatchObject({
    total: 1,
    list: [{ volume: '100', openAvgPrice: '60000', leverage: 20, side: 'BUY', positionType: 1 }],
  });
  day.setPrice(61_500, { isMark: true });
  expect(await brief()).toMatchObject({
    realizedPnl: '-0.3',
    unrealizedPnl: '15',
    totalPnl: '14.7',
    netPnl: '14.7',
  });

  await sell(63_000, '1000');
  expect(await brief()).toMatchObject({ realizedPnl: '29.385', netPnl: '26.4465' });
  expect(await dataOf('follower/query-info', { leaderUid: LEADER })).toMatchObject({
    subAccountBalance: '1026.4465',
  });
  const paid = spotOf(LEADER);
  expect((await ask('follower/cancel', { leaderUid: LEADER })).code).toBe('0');
  expect(spotOf(FOLLOWER)).toBe('12526.9465');
  expect(new Decimal(spotOf(LEADER)).minus(paid).toString()).toBe('2.9385');

  const { list } = await dataOf(
    `follower/contract/capital/flow?leaderUid=${LEADER}&page=1&pageSize=100`,
  );
  const sums = new Map<number, Decimal>();
  for (const { senceType, changeAmount } of list) {
    sums.set(senceType, (sums.get(senceType) ?? new Decimal(0)).plus(changeAmount));
  }
  expect(Object.fromEntries([...sums].map(([code, sum]) => [code, String(sum)]))).toEqual({
    1: '1000',
    2: '-1026.4465',
    6: '-0.3',
    7: '-0.315',
    13: '30',
    14: '-2.9385',
  });
  expect(await dataOf(`follower/contract/history/position?${asked}`)).toMatchObject({
    list: [{ closeProfit: '29.385', closePnl: '30', closedVolume: '100', status: 0 }],
  });
  expect(await dataOf('follower/contract/history/list?page=1&pageSize=10')).toMatchObject({
    total: 1,
    list: [{ totalPnl: '29.385', profitShareAmount: '2.9385', netPnl: '26.4465' }],
  });
});

test('starts at zero when a user copies the same trader again, and keeps the figures of the ended copy', async () => {
  letLead();
  await copy('1000');
  await lead(60_000, '1000');
  await sell(63_000, '1000');
  await ask('follower/cancel', { leaderUid: LEADER });
  await copy('500');
  const cards = (list: string) => dataOf(`follower/contract/${list}/list?page=1&pageSize=10`);
  const began = { realizedPnl: '0', netPnl: '0', profitShareAmount: '0' };
  expect(await brief()).toMatchObject(began);
  expect(await cards('current')).toMatchObject({ total: 1, list: [began] });
  await ask('follower/cancel', { leaderUid: LEADER });
  expect((await cards('history')).list).toMatchObject([began, { netPnl: '26.4465' }]);
  expect(await brief()).toMatchObject({ netPnl: '26.4465' });
  expect((await dataOf(`follower/contract/history/position?${asked}`)).total).toBe(1);
});

test("counts the bonus behind the lead trader's order as the lead trader's equity", async () => {
  letLead();
  beginScenario(server.exchange(), 'trial funds', { email: 'second@tembix.test', amount: '1000' });
  await copy('1100');
  const volume = async () => (await positions()).list[0]?.volume;
  await lead(60_000, '100', { marginSource: 'TRIAL_AND_PRINCIPAL' });
  expect(await volume()).toBe('10');
});

test('ignores positions that were opened before the copy, and closes the same part as the lead trader', async () => {
  letLead();
  await lead(60_000, '100');
  await copy('1500');
  await lead(60_000, '100');
  expect((await positions()).total).toBe(0);
  await sell(60_000, '200');
  await lead(60_000, '100');
  const volume = async () => (await positions()).list[0]?.volume;
  const before = Number(await volume());
  expect(before).toBe(15);
  await sell(60_000, '50');
  expect(await volume()).toBe('8');
  // After the follower has closed the copied position, the copy waits for the lead trader's next
  // one.
  const [{ positionId, contractId }] = (await positions()).list;
  const closed = await server.request('futures/api/order/close_all_position', {
    positionId,
    contractId,
  });
  expect(closed.code).toBe('0');
  await lead(60_000, '100');
  expect((await positions()).total).toBe(0);
});

test('closes positions at their take profit or stop loss, and applies changed ratios immediately', async () => {
  letLead(0);
  await copy('1000', { takeProfitRatio: '50', stopLossRatio: '10' });
  await lead(60_000, '100');
  day.setPrice(61_499, { isMark: true });
  expect((await positions()).total).toBe(1);
  day.setPrice(61_501, { isMark: true });
  expect((await positions()).total).toBe(0);
  await sell(61_500, '100');
  await lead(60_000, '100');
  day.setPrice(59_800, { isMark: true });
  expect((await positions()).total).toBe(1);
  await ask('follower/update', { ...COPY_TERMS, followAmount: '1,000.00', stopLossRatio: '5' });
  day.setPrice(59_799, { isMark: true });
  expect((await positions()).total).toBe(0);
});

test("pays the lead trader's profit share at midnight, in whole millionths of a USDT", async () => {
  letLead();
  await copy('1000');
  await lead(60_000, '1000');
  await sell(63_000, '1000');
  const before = spotOf(LEADER);
  server.exchange().clock.moveOn(DAY / 2);
  expect(new Decimal(spotOf(LEADER)).minus(before).toString()).toBe('2.9385');
  expect(await brief()).toMatchObject({ profitShareAmount: '2.9385', netPnl: '26.4465' });
  const total = await server.requestData('spot/api/finance/total_account_balance', {}, FOLLOWER);
  expect(total.followBalanceUsdt).toBe('1026.44650000');
});

test("counts the profit of a new copy in the follower's daily profit", async () => {
  letLead(0);
  await copy('1000');
  await lead(60_000, '1000');
  day.setPrice(61_500, { isMark: true });
  const exchange = server.exchange();
  exchange.clock.moveOn(1);
  const follower = exchange.accounts.find(FOLLOWER);
  if (!follower) throw new Error('nobody copies');
  const today = toUtcDay(exchange.now());
  const days = dayProfits(exchange, follower, 'copying', { first: today - 1, last: today });
  expect(days.map(({ profit }) => profit.toString())).toEqual(['0', '14.7']);
});

test('enforces the limits for transfers into and out of a copy', async () => {
  letLead();
  expect((await copy('49.99')).code).toBe('37006');
  expect((await copy('1000.1234567')).code).toBe('10001');
  expect((await copy('20000')).code).toBe('31010');
  expect((await copy('1000')).code).toBe('0');
  expect((await copy('1000')).code).toBe('37003');
  expect((await ask('follower/apply', { ...COPY_TERMS, followAmount: '100' }, LEADER)).code).toBe(
    '37002',
  );
  const change = (amount: string, updateType: number) =>
    ask('follower/update-follow-amount', { leaderUid: LEADER, amount, updateType });
  expect((await change('500', 1)).code).toBe('0');
  expect((await change('1500.01', 2)).code).toBe('31010');
  await lead(60_000, '100');
  expect((await change('10', 2)).code).toBe('37007');
  await sell(60_000, '100');
  expect((await change('200', 2)).code).toBe('0');
  expect(spotOf(FOLLOWER)).toBe('11200.5');
});

test("hides the lead trader's private figures from everybody else", async () => {
  letLead();
  await copy('1000');
  await lead(60_000, '100');
  await sell(63_000, '100');
  await lead(60_000, '100');
  beginScenario(server.exchange(), 'secretive trader', {});
  const page = { uid: LEADER, page: 1, pageSize: 10 };
  const seenBy = async (uid: string) => {
    const [position] = (await dataOf('leader/current/position', page, uid)).list;
    const figures = (path: string) =>
      dataOf(`statistics/leader/${path}?uid=${LEADER}&date=7`, undefined, uid);
    const { aum, avgProfit } = await figures('data');
    const [coin] = (await figures('trade/preference')).list;
    const followers = (await dataOf('leader/followers', page, uid)).list.length;
    return {
      volume: position.volume,
      fee: position.tradeFee,
      leverage: position.leverageLevel,
      aum,
      avgProfit,
      inCoin: coin.profitAmount,
      followers,
    };
  };
  expect(await seenBy(FOLLOWER)).toEqual({ leverage: '20', followers: 0 });
  expect(await seenBy(LEADER)).toEqual({
    volume: '100',
    fee: '-0.12',
    leverage: '20',
    aum: '1000',
    followers: 1,
    avgProfit: '29.75',
    inCoin: '29.754',
  });
});
