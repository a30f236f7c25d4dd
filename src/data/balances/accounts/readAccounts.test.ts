/*
 * Tests how account answers of the exchange are read: which gaps get defaults, which entries are
 * dropped and which answers are refused. The last test fills the shared coin store, because
 * balances are filed under the displayed names of coins.
 */
import { expect, onTestFinished, test } from 'vitest';
import { readCoin } from '@/data/markets/coins/Coin';
import { coinStore } from '@/data/markets/coins/coinStore';
import { readAccountTotals } from './AccountTotals';
import { readFuturesAssets } from './FuturesAssets';
import { readSpotAccount } from './SpotAccount';

// Only BTC remains: EUR is left out as fiat, and XRP because "many" is no number. One unreadable
// balance therefore costs that entry, not the whole account.
test('an account that leaves things out has nothing there', () => {
  const { allCoinMap, ...account } = readSpotAccount({
    allCoinMap: {
      BTC: { coinName: 'BTC' },
      EUR: { coinName: 'EUR', isFiat: 1 },
      XRP: { coinName: 'XRP', normal_balance: 'many' },
    },
  });
  expect(Object.keys(allCoinMap)).toEqual(['BTC']);
  expect(allCoinMap.BTC).toMatchObject({ normalBalance: '0', withdrawMin: '0', avgCost: null });
  expect(account).toMatchObject({ totalBalance: '0', todayProfitLoss: '0' });
  expect(readFuturesAssets({ accountList: [{ symbol: 'USDT', canUseAmount: 1.5 }] })).toMatchObject(
    {
      accountList: [{ canUseAmount: '1.5', walletBalance: null }],
      todayProfitLoss: '0',
    },
  );
  expect(readAccountTotals({}).followBalanceUsdt).toBeNull();
});

// `allCoinMap` has no default, unlike the totals beside it, so its absence throws an error that
// names the field.
test('what is no account is refused, not taken for an empty one', () => {
  expect(() => readSpotAccount({ totalBalance: '5' })).toThrow('allCoinMap');
  expect(() => readAccountTotals({ balance: 1.5 })).toThrow('balance');
});

test('a renamed coin is found by the name that its pairs have', () => {
  const texts = { coinTag: '', icon: '', tokenBase: '' };
  const numbers = { sort: 1, showPrecision: 8, otcOpen: 0, tagType: 0 };
  const coin = readCoin({ name: 'LUNA2', showName: 'LUNA', ...texts, ...numbers });
  const before = coinStore.getState();
  onTestFinished(() => coinStore.setState(before));
  // Must happen before the account is read, since the key is settled then. LUNA2 is filed under
  // `LUNA`, while its `coinName` stays as sent.
  coinStore.setState({ byName: new Map([[coin.name, coin]]) });
  const { allCoinMap } = readSpotAccount({
    allCoinMap: { LUNA2: { coinName: 'LUNA2', normal_balance: '5' } },
  });
  expect(allCoinMap).toMatchObject({ LUNA: { coinName: 'LUNA2', normalBalance: '5' } });
});
