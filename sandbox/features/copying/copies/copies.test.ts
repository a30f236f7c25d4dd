/*
 * Checks copy trading from the outside: requests start, change and end a copy while the leader
 * trades at chosen prices, and the answers are compared with exact amounts. The tests share one
 * server, and each begins its own scenario on it. The expected sizes follow from a leader equity
 * of about 10,000 USDT, so a copy with 1,000 repeats a tenth of each trade. Figures also build on
 * a contract of 0.0001 coins and a copy fee of 0.05 % of the traded value.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { beginScenario } from '../../../scenarios';
import { dayProfits, toUtcDay } from '../../assets/accounts/dayProfits';
import { COPY_TERMS, FOLLOWER, LEADER, startCopyingTestExchange } from '../testing';

const testExchange = await startCopyingTestExchange();
const {
  server,
  requestCopying,
  requestCopyingData,
  tradeAsLeader,
  sellAsLeader,
  startCopy,
  makeLeader,
} = testExchange;
const spotBalanceOf = (uid: string) => testExchange.spotBalanceOf(uid).toString();

// Balances and copies must not carry over, since the tests expect the same starting amounts, such
// as 12,500.5 in the follower's spot account.
beforeEach(() => testExchange.begin());
afterAll(() => server.close());

const pageQuery = `leaderUid=${LEADER}&page=1&pageSize=10`;
const positions = () => requestCopyingData(`follower/contract/current/position?${pageQuery}`);
const copyProfit = () => requestCopyingData(`follower/brief?leaderUid=${LEADER}`);

test("copies the lead trader's trades, with profits, fees and a profit share that add up", async () => {
  // The profit share isn't passed here; the amounts below correspond to 10 %.
  makeLeader();
  expect((await startCopy('1000')).code).toBe('0');
  expect(spotBalanceOf(FOLLOWER)).toBe('11500.5');
  await tradeAsLeader(60_000, '1000');
  expect(await positions()).toMatchObject({
    total: 1,
    list: [{ volume: '100', openAvgPrice: '60000', leverage: 20, side: 'BUY', positionType: 1 }],
  });
  // The copy holds 100 contracts, or 0.01 coins, so a rise of 1,500 gives 15 unrealised. The
  // opening fee is 600 × 0.05 % = 0.3. Net equals total because a realised loss leaves no share
  // pending for the leader.
  testExchange.setPrice(61_500, { isMark: true });
  expect(await copyProfit()).toMatchObject({
    realizedPnl: '-0.3',
    unrealizedPnl: '15',
    totalPnl: '14.7',
    netPnl: '14.7',
  });

  // A gain of 3,000 on 0.01 coins is 30. Fees of 0.3 and 0.315 leave 29.385, of which the leader's
  // tenth is 2.9385 and the follower keeps 26.4465.
  await sellAsLeader(63_000, '1000');
  expect(await copyProfit()).toMatchObject({ realizedPnl: '29.385', netPnl: '26.4465' });
  expect(await requestCopyingData('follower/query-info', { leaderUid: LEADER })).toMatchObject({
    subAccountBalance: '1026.4465',
  });
  // Read after the leader's own trades, so the difference below is purely the profit share, which
  // is paid when the copy ends.
  const balanceBefore = spotBalanceOf(LEADER);
  expect((await requestCopying('follower/cancel', { leaderUid: LEADER })).code).toBe('0');
  expect(spotBalanceOf(FOLLOWER)).toBe('12526.9465');
  expect(new Decimal(spotBalanceOf(LEADER)).minus(balanceBefore).toString()).toBe('2.9385');

  const { list } = await requestCopyingData(
    `follower/contract/capital/flow?leaderUid=${LEADER}&page=1&pageSize=100`,
  );
  // Adds up the records of each type, because one type may occur more than once. The six sums
  // together give zero: whatever came into the copy has left it again.
  const sums = new Map<number, Decimal>();
  for (const { senceType, changeAmount } of list) {
    sums.set(senceType, (sums.get(senceType) ?? new Decimal(0)).plus(changeAmount));
  }
  // Transfers in and out, opening fee, closing fee, closing profit, and profit share.
  expect(Object.fromEntries([...sums].map(([code, sum]) => [code, String(sum)]))).toEqual({
    1: '1000',
    2: '-1026.4465',
    6: '-0.3',
    7: '-0.315',
    13: '30',
    14: '-2.9385',
  });
  // The first figure is the profit after both fees, the second is the price gain alone.
  expect(await requestCopyingData(`follower/contract/history/position?${pageQuery}`)).toMatchObject(
    {
      list: [{ closeProfit: '29.385', closePnl: '30', closedVolume: '100', status: 0 }],
    },
  );
  expect(
    await requestCopyingData('follower/contract/history/list?page=1&pageSize=10'),
  ).toMatchObject({
    total: 1,
    list: [{ totalPnl: '29.385', profitShareAmount: '2.9385', netPnl: '26.4465' }],
  });
});

test('starts at zero when a user copies the same trader again, and keeps the figures of the ended copy', async () => {
  makeLeader();
  await startCopy('1000');
  await tradeAsLeader(60_000, '1000');
  await sellAsLeader(63_000, '1000');
  await requestCopying('follower/cancel', { leaderUid: LEADER });
  await startCopy('500');
  const listCopies = (list: string) =>
    requestCopyingData(`follower/contract/${list}/list?page=1&pageSize=10`);
  const zeroProfit = { realizedPnl: '0', netPnl: '0', profitShareAmount: '0' };
  // While the second copy runs, the brief shows its figures and leaves out those of the first.
  expect(await copyProfit()).toMatchObject(zeroProfit);
  expect(await listCopies('current')).toMatchObject({ total: 1, list: [zeroProfit] });
  await requestCopying('follower/cancel', { leaderUid: LEADER });
  // The history lists the latest copy first, so the one without trades precedes the one with a
  // profit.
  expect((await listCopies('history')).list).toMatchObject([zeroProfit, { netPnl: '26.4465' }]);
  expect(await copyProfit()).toMatchObject({ netPnl: '26.4465' });
  // Only the first copy has traded, so one closed position remains.
  expect((await requestCopyingData(`follower/contract/history/position?${pageQuery}`)).total).toBe(
    1,
  );
});

test("counts the lead trader's bonus as equity if it pays for the order", async () => {
  makeLeader();
  beginScenario(server.exchange(), 'trial funds', { email: 'second@tembix.test', amount: '1000' });
  await startCopy('1100');
  const volume = async () => (await positions()).list[0]?.volume;
  await tradeAsLeader(60_000, '100', { marginSource: 'TRIAL_AND_PRINCIPAL' });
  // The bonus raises the leader's equity from 10,000 to 11,000, so the copy gets 100 × 1,100 /
  // 11,000 = 10 contracts. Without the bonus it would be 11.
  expect(await volume()).toBe('10');
});

test('ignores positions opened before the copy, and closes the same fraction as the lead trader', async () => {
  makeLeader();
  await tradeAsLeader(60_000, '100');
  await startCopy('1500');
  // This adds to a position that is older than the copy, so it isn't new and the copy stays empty.
  // Selling all 200 ends it, and the next purchase starts one that is copied.
  await tradeAsLeader(60_000, '100');
  expect((await positions()).total).toBe(0);
  await sellAsLeader(60_000, '200');
  await tradeAsLeader(60_000, '100');
  const volume = async () => (await positions()).list[0]?.volume;
  const before = Number(await volume());
  // An equity of 1,500 against roughly 10,000 turns 100 contracts into 15. Fees paid by the leader
  // so far are too small to change the whole number.
  expect(before).toBe(15);
  await sellAsLeader(60_000, '50');
  // Half of 15 is 7.5, but only whole contracts are traded: 7 are closed, 8 stay, and the
  // remaining half is carried to the next close.
  expect(await volume()).toBe('8');
  // After the follower has closed the copied position, the copy waits for the lead trader's next
  // one.
  const [{ positionId, contractId }] = (await positions()).list;
  const closed = await server.request('futures/api/order/close_all_position', {
    positionId,
    contractId,
  });
  expect(closed.code).toBe('0');
  // The leader still holds 50, so this enlarges the same position and doesn't count as a new one.
  await tradeAsLeader(60_000, '100');
  expect((await positions()).total).toBe(0);
});

test('closes positions at their take profit or stop loss, and applies changed ratios immediately', async () => {
  makeLeader({ profitShare: 0 });
  await startCopy('1000', { takeProfitRatio: '50', stopLossRatio: '10' });
  await tradeAsLeader(60_000, '100');
  // At 20 times leverage, a profit of 50 % of the margin needs a price change of 2.5 %, which puts
  // the target at 61,500. The two prices lie just on either side of it.
  testExchange.setPrice(61_499, { isMark: true });
  expect((await positions()).total).toBe(1);
  testExchange.setPrice(61_501, { isMark: true });
  expect((await positions()).total).toBe(0);
  // Ends the leader's position too; otherwise the next purchase would enlarge it and the copy
  // would stay out.
  await sellAsLeader(61_500, '100');
  await tradeAsLeader(60_000, '100');
  // A loss of 10 % of the margin is a price change of 0.5 %, so the stop is at 59,700 and this
  // price doesn't reach it.
  testExchange.setPrice(59_800, { isMark: true });
  expect((await positions()).total).toBe(1);
  // At 5 % the stop moves to 59,850, already above the current price, so the next price update
  // closes the position. The old stop would have left it open. The amount is sent with a thousands
  // separator.
  await requestCopying('follower/update', {
    ...COPY_TERMS,
    followAmount: '1,000.00',
    stopLossRatio: '5',
  });
  testExchange.setPrice(59_799, { isMark: true });
  expect((await positions()).total).toBe(0);
});

test("pays the lead trader's profit share at midnight, in whole millionths of a USDT", async () => {
  makeLeader();
  await startCopy('1000');
  await tradeAsLeader(60_000, '1000');
  await sellAsLeader(63_000, '1000');
  const before = spotBalanceOf(LEADER);
  // Half a day is enough to pass midnight, and the copy goes on running. Payment moves the share
  // from pending to paid, so the total share and the net profit stay as they were.
  server.exchange().clock.advance(DAY / 2);
  expect(new Decimal(spotBalanceOf(LEADER)).minus(before).toString()).toBe('2.9385');
  expect(await copyProfit()).toMatchObject({ profitShareAmount: '2.9385', netPnl: '26.4465' });
  const total = await server.requestData('spot/api/finance/total_account_balance', {}, FOLLOWER);
  expect(total.followBalanceUsdt).toBe('1026.44650000');
});

test("counts the profit of a new copy in the follower's daily profit", async () => {
  makeLeader({ profitShare: 0 });
  await startCopy('1000');
  await tradeAsLeader(60_000, '1000');
  testExchange.setPrice(61_500, { isMark: true });
  const exchange = server.exchange();
  exchange.clock.advance(1);
  const follower = exchange.accounts.find(FOLLOWER);
  if (!follower) throw new Error('The follower has no account');
  const today = toUtcDay(exchange.now());
  const days = dayProfits(exchange, follower, 'copying', { first: today - 1, last: today });
  // Today's 14.7 is the unrealised 15 minus the opening fee of 0.3. The 1,000 moved into the copy
  // doesn't count as profit.
  expect(days.map(({ profit }) => profit.toString())).toEqual(['0', '14.7']);
});

test('enforces the limits for transfers into and out of a copy', async () => {
  makeLeader();
  // Below the lead trader's minimum.
  expect((await startCopy('49.99')).code).toBe('37006');
  // Too many decimals.
  expect((await startCopy('1000.1234567')).code).toBe('10001');
  // More than the spot account holds.
  expect((await startCopy('20000')).code).toBe('31010');
  // Succeeds after three refusals, so none of them has left a running copy behind.
  expect((await startCopy('1000')).code).toBe('0');
  // The user already copies this lead trader.
  expect((await startCopy('1000')).code).toBe('37003');
  // Lead traders can't copy anybody.
  expect(
    (await requestCopying('follower/apply', { ...COPY_TERMS, followAmount: '100' }, LEADER)).code,
  ).toBe('37002');
  const add = (amount: string) =>
    requestCopying('follower/update-follow-amount', { leaderUid: LEADER, amount, updateType: 1 });
  const withdraw = (amount: string) =>
    requestCopying('follower/update-follow-amount', { leaderUid: LEADER, amount, updateType: 2 });
  expect((await add('500')).code).toBe('0');
  // The copy holds 1,000 + 500, so this is one hundredth too much.
  expect((await withdraw('1500.01')).code).toBe('31010');
  await tradeAsLeader(60_000, '100');
  // No withdrawals while the copy has open positions.
  expect((await withdraw('10')).code).toBe('37007');
  await sellAsLeader(60_000, '100');
  expect((await withdraw('200')).code).toBe('0');
  // 12,500.5 − 1,000 − 500 + 200. The trading fees were paid from the copy and don't show here.
  expect(spotBalanceOf(FOLLOWER)).toBe('11200.5');
});

test("hides the lead trader's private figures from everybody else", async () => {
  makeLeader();
  await startCopy('1000');
  await tradeAsLeader(60_000, '100');
  await sellAsLeader(63_000, '100');
  await tradeAsLeader(60_000, '100');
  // Set up after the trades, so the figures exist and only their visibility differs.
  beginScenario(server.exchange(), 'secretive trader', {});
  const page = { uid: LEADER, page: 1, pageSize: 10 };
  const figuresVisibleTo = async (uid: string) => {
    const [position] = (await requestCopyingData('leader/current/position', page, uid)).list;
    const figures = (path: string) =>
      requestCopyingData(`statistics/leader/${path}?uid=${LEADER}&date=7`, undefined, uid);
    const { aum, avgProfit } = await figures('data');
    const [coin] = (await figures('trade/preference')).list;
    const followers = (await requestCopyingData('leader/followers', page, uid)).list.length;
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
  // Hidden figures come back undefined, which toEqual treats like missing keys. The followers are
  // an empty list, not an error.
  expect(await figuresVisibleTo(FOLLOWER)).toEqual({ leverage: '20', followers: 0 });
  // The leader's fee here is 0.02 %: 0.12 for opening at a value of 600 and 0.126 for closing at
  // 630. The gain of 30 thus becomes 29.754, and the average is shown with two decimals.
  expect(await figuresVisibleTo(LEADER)).toEqual({
    volume: '100',
    fee: '-0.12',
    leverage: '20',
    aum: '1000',
    followers: 1,
    avgProfit: '29.75',
    inCoin: '29.754',
  });
});
