import { expect, test } from 'vitest';
import { readSpotAccount } from '@/data/assets/accounts/SpotAccount';
import { overviewCoins } from '../overview/overviewCoins';
import { spotCoins } from './spotCoins';

const coin = (coinName: string, total_balance: string, allUsdtValuatin: string, sort = 1) => ({
  coinName,
  total_balance,
  allBalance: total_balance,
  allUsdtValuatin,
  sort,
});

const account = readSpotAccount({
  allCoinMap: {
    XRP: coin('XRP', '0', '0', 3),
    ETHW: coin('ETHW', '0.5', '1'),
    ETH: coin('ETH', '2', '8000'),
    PEPE: coin('PEPE', '90', '0.99'),
    BTC: coin('BTC', '0.2', '8000', 0),
    NEW: coin('NEW', '7', ''),
    ADA: coin('ADA', '0', '0', 2),
  },
});

test.each([
  ['all that is held', '', false, 'BTC ETH ETHW PEPE NEW'],
  ['what is worth a dollar', '', true, 'BTC ETH ETHW'],
  ['what has the letters in its name', ' Eth ', false, 'ETH ETHW'],
  ['both', 'pe', true, ''],
])('the spot account lists %s, the most valuable first', (_, search, hidesSmall, names) => {
  const coins = spotCoins(account, { search, hidesSmall });
  expect(coins.map(({ coinName }) => coinName).join(' ')).toBe(names);
});

test('the overview goes on with the coins that the exchange puts first', () => {
  const names = overviewCoins(account).map(({ coinName }) => coinName);
  expect(names.join(' ')).toBe('BTC ETH ETHW PEPE NEW ADA XRP');
});
