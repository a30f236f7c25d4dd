import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY, HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { beginScenario } from '../../scenarios';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { startTestExchange } from '../../testing';
import { MARKET_BUY } from '../futures/testing';
import { storeMidnightProfits } from './accounts/dayProfits';

const MORNING = Date.UTC(2026, 4, 20, 8);
let now = MORNING;
const server = await startTestExchange({ seed: 4, now: () => now });

beforeEach(() => {
  now = MORNING;
  server.reset();
});
afterAll(() => server.close());

/** Record in a response. TypeScript accepts its fields as any type. */
type ResponseData = Record<string, never>;

const requestData = server.requestData;

const sum = (values: readonly (string | number)[]) =>
  values.reduce((total, value) => total.plus(value), new Decimal(0)).toNumber();

const fetchSpotRecords = (body: object = {}, uid?: string) =>
  requestData(
    'spot/api/user/assets/spot/getRecordList',
    { pageNum: 1, pageSize: 500, startTime: '2024-01-01', endTime: '2026-12-31', ...body },
    uid,
  );

const requestSpotProfit = (path: string) => requestData(`spot/api/profit-loss/spot/${path}`);

function deposit(coin: string, amount: string) {
  const account = accountFromOptions(server.exchange(), {});
  const details = {
    amount: new Decimal(amount),
    kind: 'deposit',
    isExcludedFromProfit: true,
  } as const;
  server.exchange().ledger.move({ account, wallet: 'spot', coin, ...details });
}

async function simulateDay() {
  deposit('ETH', '1.5');
  now += HOUR;
  const purchase = { symbol: 'BTCUSDT', side: 'BUY', type: '2', price: null, volume: '4000' };
  await requestData('spot/api/order/create', purchase);
  now += HOUR;
  const transfer = { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 750 };
  await requestData('spot/api/contract/co_transfer', transfer);
  await requestData('futures/api/order/order_create', { ...MARKET_BUY, volume: '3000' });
  now += 3 * HOUR;
}

test('keeps all totals equal to the sum of their parts after deposits, trades and transfers', async () => {
  await simulateDay();
  const totals = await requestData('spot/api/finance/total_account_balance', {});
  for (const suffix of ['', 'Usdt']) {
    const accounts = ['balance', 'futuresBalance', 'earnBalance', 'followBalance'];
    expect(sum(accounts.map((name) => totals[name + suffix]))).toBe(
      Number(totals[`totalbalance${suffix}`]),
    );
  }

  const spot = await requestData('spot/api/finance/v4/account_balance', {});
  const coins: ResponseData[] = Object.values(spot.allCoinMap);
  expect(sum(coins.map((coin) => coin.usdtValuatin ?? 0))).toBe(Number(totals.balanceUsdt));
  expect(sum(coins.map((coin) => coin.btcValuatin ?? 0))).toBe(Number(totals.balance));
  const { BTC } = spot.allCoinMap;
  expect(Number(BTC.btcValuatin)).toBe(Math.floor(BTC.total_balance * 1e8) / 1e8);

  const { records } = await fetchSpotRecords();
  for (const coin of coins) {
    const changes = records.filter((record: ResponseData) => record.coinSymbol === coin.coinName);
    expect(sum(changes.map((record: ResponseData) => record.changeAmount))).toBe(
      Number(coin.total_balance),
    );
  }

  const futures = await requestData('futures/api/position/get_assets_list', {});
  expect(sum(futures.accountList.map((record: ResponseData) => record.totalAmount))).toBeCloseTo(
    Number(totals.futuresBalanceUsdt),
    7,
  );
  expect(Number(futures.accountList[0].unRealizedAmount)).not.toBe(0);
});

test('does not count deposits as profit, and reports the same profit in balances, chart and calendar', async () => {
  const before = await requestSpotProfit('stats');
  deposit('USDT', '500');
  expect((await requestSpotProfit('stats')).todayProfitLoss).toBe(before.todayProfitLoss);

  await simulateDay();
  now += 2 * DAY;
  const stats = await requestSpotProfit('stats');
  const { todayProfitLoss } = await requestData('spot/api/finance/v4/account_balance', {});
  expect(stats.todayProfitLoss).toBe(todayProfitLoss);

  const chart = await requestSpotProfit('analysis/chart?startDate=2026-05-16&endDate=2026-05-22');
  expect(chart).toHaveLength(7);
  expect(Number(chart[6].cumulativeProfitLoss)).toBe(stats.sevenDayProfitLoss);
  expect(Number(chart[6].cumulativeProfitRate)).toBe(stats.sevenDayProfitRate);
  expect(Number(chart[6].totalValuation)).toBe(stats.usdtTotalBalance);

  const month = await requestSpotProfit('monthly/calendar?month=2026-05');
  expect(month.dataList.at(-1)).toMatchObject({ dayStr: '2026-05-22', day: Date.UTC(2026, 4, 22) });
  expect(sum(month.dataList.map((day: ResponseData) => day.dayProfitLoss))).toBe(
    month.monthProfitLoss,
  );
  expect(month.dataList.slice(-7).map((day: ResponseData) => day.dayProfitLoss)).toEqual(
    chart.map((day: ResponseData) => Number(day.dayProfitLoss)),
  );
});

test('splits the profit of a position held over midnight between both days', async () => {
  await simulateDay();
  // Midnight: `MORNING` is 08:00.
  now = MORNING - 8 * HOUR + DAY;
  storeMidnightProfits(server.exchange());
  now += 6 * HOUR;
  const chart = { startDate: '2026-05-20', endDate: '2026-05-21' };
  const { dailyData, netProfitLoss } = await requestData(
    'futures/api/profit-loss/analysis/chart',
    chart,
  );
  const { accountList } = await requestData('futures/api/position/get_assets_list', {});
  // The futures account had 3,000 USDT at the start, and received 750.
  const gain = new Decimal(accountList[0].totalAmount).minus(3750);
  expect(Number(netProfitLoss)).toBeCloseTo(gain.toNumber(), 6);
  expect(dailyData.map((day: ResponseData) => Number(day.dayProfitLoss) !== 0)).toEqual([
    true,
    true,
  ]);
});

test('updates the average cost when a deposit price is corrected, and rejects invalid corrections', async () => {
  const cost = async () =>
    (await requestData('spot/api/finance/income_analysis', { symbol: 'ADAUSDT' })).avgCost;
  deposit('ADA', '100');
  deposit('ADA', '300');
  const correct = (price: unknown, volume = 300) =>
    requestData('spot/api/record/update_deposit_price', { symbol: 'ADA', price, volume });
  const before = await cost();
  await correct(2);
  expect(await cost()).toBeCloseTo((before + 3 * 2) / 4, 8);
  await expect(correct(0)).rejects.toThrow('price');
  await expect(correct(1, 7)).rejects.toThrow('no such deposit');
});

test('lists the reasons why a balance is unavailable', async () => {
  const order = { symbol: 'BTCUSDT', side: 'BUY', type: '1', price: '50000', volume: '0.004' };
  await requestData('spot/api/order/create', order);
  const coin = { coinSymbol: 'USDT' };
  const { unavailableBalance } = await requestData('spot/api/user/assets/spot/detail/v2', coin);
  const parts = await requestData('spot/api/user/assets/spot/unavailable/detail', coin);
  expect(unavailableBalance).toBe('200');
  expect(parts).toEqual([{ type: 'order', typeDesc: 'Open orders', amount: '200' }]);
});

test('creates three pages of each record type in the scenario "asset history", adding up to the balances', async () => {
  beginScenario(server.exchange(), 'asset history', {});
  const uid = '10000008';
  const all = await fetchSpotRecords({ pageSize: 1000 }, uid);
  const types: string[] = all.records.map((record: ResponseData) => record.recordType);
  const countOf = (type: string) => types.filter((recordType) => recordType === type).length;
  const kinds = [...new Set(types)];
  expect(kinds).toHaveLength(18);
  expect(Math.min(...kinds.map(countOf))).toBeGreaterThan(20);
  const { allCoinMap } = await requestData('spot/api/finance/v4/account_balance', {}, uid);
  for (const coin of ['USDT', 'BTC']) {
    const changes = all.records.filter((record: ResponseData) => record.coinSymbol === coin);
    expect(sum(changes.map((record: ResponseData) => record.changeAmount))).toBe(
      Number(allCoinMap[coin].total_balance),
    );
  }
  const thirdPage = await fetchSpotRecords(
    { recordType: 'WITHDRAW', pageNum: 3, pageSize: 10 },
    uid,
  );
  expect(thirdPage).toMatchObject({ total: 26, records: { length: 6 } });
  expect(thirdPage.records[0]).toMatchObject({ changeAmount: '-201', fee: '1', state: 5 });
});
