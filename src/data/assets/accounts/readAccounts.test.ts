import { expect, onTestFinished, test } from 'vitest';
import { readCoin } from '@/data/markets/coins/Coin';
import { coinStore } from '@/data/markets/coins/coinStore';
import { readAccountTotals } from './AccountTotals';
import { ACCOUNTS } from './accountTable';
import { balanceOf, readCoinHoldings } from './CoinHoldings';
import { readFuturesAssets } from './FuturesAssets';

test('reads missing amounts as zero, and unreadable ones as unknown', () => {
  const { allCoinMap, ...account } = readCoinHoldings({
    allCoinMap: {
      BTC: { coinName: 'BTC', avgCost: '' },
      EUR: { coinName: 'EUR', isFiat: 1 },
      XRP: { coinName: 'XRP', normal_balance: 'many' },
    },
    totalBalanceUsdt: 'much',
  });
  expect(Object.keys(allCoinMap)).toEqual(['BTC']);
  expect(allCoinMap.BTC).toMatchObject({ normalBalance: '0', depositMin: '0', avgCost: null });
  expect(account).toMatchObject({ totalBalanceUsdt: null, todayProfitLoss: '0' });
  const futures = { symbol: 'USDT', canUseAmount: 1.5, principal: '' };
  expect(readFuturesAssets({ accountList: [futures] })).toMatchObject({
    accountList: [{ canUseAmount: '1.5', principal: null, walletBalance: null }],
    todayProfitLoss: '0',
  });
  expect(readAccountTotals({ totalbalanceUsdt: '1,234.5' })).toMatchObject({
    totalbalanceUsdt: '1234.5',
    followBalanceUsdt: '0',
  });
});

test.each([
  [{ walletBalance: '5,000', isolateMargin: '1500' }, '3500'],
  [{ walletBalance: '5000', isolateMargin: '1500', accountNormal: '3400' }, '3400'],
  [{ walletBalance: '--', isolateMargin: '1500' }, null],
  [{}, null],
])('futures account with %j: cross positions are backed by %s', (account, accountNormal) => {
  const { accountList } = readFuturesAssets({ accountList: [{ symbol: 'USDT', ...account }] });
  expect(accountList).toMatchObject([{ accountNormal }]);
});

test("shows a coin with an unreadable fee, but doesn't take the fee for zero", () => {
  const coinRecord = { normal_balance: '2', innerTransferFee: 'x', feeMin: '--', fullName: {} };
  const { allCoinMap } = readCoinHoldings({ allCoinMap: { BTC: coinRecord } });
  expect(allCoinMap.BTC).toMatchObject({ normalBalance: '2', innerTransferFee: null });
});

test('rejects an invalid response instead of taking it for an empty account', () => {
  expect(() => readCoinHoldings({ totalBalanceUsdt: '5' })).toThrow('allCoinMap');
  expect(() => readAccountTotals(null)).toThrow();
});

test('keeps the balances of renamed coins apart', () => {
  const names = { LUNA2: 'LUNA', LUNA: 'LUNC' };
  const coins = Object.entries(names).map(([name, showName]) => readCoin({ name, showName }));
  const before = coinStore.getState();
  onTestFinished(() => coinStore.setState(before));
  coinStore.setState({ byName: new Map(coins.map((coin) => [coin.name, coin])) });
  const account = readCoinHoldings({
    allCoinMap: { LUNA: { normal_balance: '7000' }, LUNA2: { normal_balance: '5' } },
  });
  expect(balanceOf(account, 'LUNA2')).toMatchObject({ showName: 'LUNA', normalBalance: '5' });
  expect(balanceOf(account, 'LUNA')).toMatchObject({ showName: 'LUNC', normalBalance: '7000' });
});

test('finds a coin by its exact name first, then regardless of upper and lower case', () => {
  const account = readCoinHoldings({
    allCoinMap: {
      stETH: { normal_balance: '3' },
      USDE: { normal_balance: '1' },
      USDe: { normal_balance: '2' },
      tBTC: { normal_balance: 'many' },
    },
  });
  const balances = ['stETH', 'STETH', 'USDe', 'USDE', 'TBTC', 'STBTC'].map(
    (coin) => balanceOf(account, coin)?.normalBalance,
  );
  expect(balances).toEqual(['3', '3', '2', '1', undefined, '0']);
});

test("returns a zero balance for a coin that isn't listed, and none for an unreadable one", () => {
  const account = readCoinHoldings({ allCoinMap: { BTC: {}, XRP: { normal_balance: 'many' } } });
  expect(balanceOf(account, 'SOL')).toMatchObject({
    coinName: 'SOL',
    normalBalance: '0',
    innerTransferOpen: 1,
  });
  expect(balanceOf(account, 'XRP')).toBeUndefined();
  expect(balanceOf(undefined, 'SOL')).toBeUndefined();
});

test("doesn't know which coins an empty futures account can hold until the contracts are loaded", () => {
  const futures = readFuturesAssets({ accountList: null });
  const coins = (marginCoins: readonly string[]) =>
    ACCOUNTS.futures.transfers?.coins?.({ futures, marginCoins });
  expect(coins([])).toBeUndefined();
  expect(coins(['USDT', 'USDC'])).toEqual(['USDT', 'USDC']);
});
