/*
 * Checks the filters and the order of the spot list, and how the overview extends that list. Both
 * tests share one account.
 */
import { expect, test } from 'vitest';
import { readCoinHoldings } from '@/data/assets/accounts/CoinHoldings';
import { overviewCoins } from '../overview/overviewCoins';
import { spotCoins } from './spotCoins';

/**
 * Coins share the sort position 1 unless a test coin sets its own.
 */
const coin = (coinName: string, total_balance: string, allUsdtValuatin: string, sort = 1) => ({
  coinName,
  total_balance,
  allBalance: total_balance,
  allUsdtValuatin,
  sort,
});

/**
 * BTC and ETH tie at 8000, so the lower sort position puts BTC first. PEPE, at 0.99, lies just
 * below the limit of one dollar.
 */
const account = readCoinHoldings({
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

// The search for "pe" finds PEPE by name, but `hidesSmall` then removes it, so nothing is left.
test.each([
  ['all coins with a balance', '', false, 'BTC ETH ETHW PEPE NEW'],
  ['only coins worth at least a dollar', '', true, 'BTC ETH ETHW'],
  ['only coins whose name contains the search text', ' Eth ', false, 'ETH ETHW'],
  ['only coins that match both filters', 'pe', true, ''],
])('lists %s, sorted by value', (_, search, hidesSmall, names) => {
  const coins = spotCoins(account, { search, hidesSmall });
  expect(coins.map(({ coinName }) => coinName).join(' ')).toBe(names);
});

// XRP precedes ADA in the map but has position 3 against 2, so it must come last.
test("adds coins without a balance to the overview, in the exchange's order", () => {
  const names = overviewCoins(account).map(({ coinName }) => coinName);
  expect(names.join(' ')).toBe('BTC ETH ETHW PEPE NEW ADA XRP');
});
