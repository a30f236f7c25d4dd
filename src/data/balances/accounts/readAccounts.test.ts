import { expect, test } from 'vitest';
import { readAccountTotals } from './AccountTotals';
import { readFuturesAssets } from './FuturesAssets';
import { readSpotAccount } from './SpotAccount';

test('an account that leaves things out has nothing there', () => {
  const { allCoinMap, ...account } = readSpotAccount({
    allCoinMap: { BTC: { coinName: 'BTC' }, EUR: { coinName: 'EUR', isFiat: 1 } },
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

test('what is no account is refused, not taken for an empty one', () => {
  expect(() => readSpotAccount({ totalBalance: '5' })).toThrow('allCoinMap');
  expect(() => readAccountTotals({ balance: 1.5 })).toThrow('balance');
});
