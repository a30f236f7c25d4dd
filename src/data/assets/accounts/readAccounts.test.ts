import { expect, onTestFinished, test } from 'vitest';
import { readCoin } from '@/data/markets/coins/Coin';
import { coinStore } from '@/data/markets/coins/coinStore';
import { readAccountTotals } from './AccountTotals';
import { readFuturesAssets } from './FuturesAssets';
import { readSpotAccount } from './SpotAccount';

test('an account has nothing of a coin that it leaves out, but its sums are not known then', () => {
  const { allCoinMap, ...account } = readSpotAccount({
    allCoinMap: {
      BTC: { coinName: 'BTC' },
      EUR: { coinName: 'EUR', isFiat: 1 },
      XRP: { coinName: 'XRP', normal_balance: 'many' },
    },
  });
  expect(Object.keys(allCoinMap)).toEqual(['BTC']);
  expect(allCoinMap.BTC).toMatchObject({ normalBalance: '0', withdrawMin: '0', avgCost: null });
  expect(account).toMatchObject({ totalBalance: null, todayProfitLoss: null });
  expect(readFuturesAssets({ accountList: [{ symbol: 'USDT', canUseAmount: 1.5 }] })).toMatchObject(
    {
      accountList: [{ canUseAmount: '1.5', walletBalance: null }],
      todayProfitLoss: null,
    },
  );
  expect(readAccountTotals({ totalbalanceUsdt: '1,234.5' })).toMatchObject({
    totalbalanceUsdt: '1234.5',
    followBalanceUsdt: null,
  });
});

test('what is no account is refused, not taken for an empty one', () => {
  expect(() => readSpotAccount({ totalBalance: '5' })).toThrow('allCoinMap');
  expect(() => readAccountTotals(null)).toThrow();
});

test('a renamed coin is found by the name that its pairs have', () => {
  const texts = { coinTag: '', icon: '', tokenBase: '' };
  const numbers = { sort: 1, showPrecision: 8, otcOpen: 0, tagType: 0 };
  const coin = readCoin({ name: 'LUNA2', showName: 'LUNA', ...texts, ...numbers });
  const before = coinStore.getState();
  onTestFinished(() => coinStore.setState(before));
  coinStore.setState({ byName: new Map([[coin.name, coin]]) });
  const { allCoinMap } = readSpotAccount({
    allCoinMap: { LUNA2: { coinName: 'LUNA2', normal_balance: '5' } },
  });
  expect(allCoinMap).toMatchObject({ LUNA: { coinName: 'LUNA2', normalBalance: '5' } });
});
