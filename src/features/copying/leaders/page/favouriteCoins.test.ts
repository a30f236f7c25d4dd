import { expect, test } from 'vitest';
import { findMostTraded, listFavouriteCoins } from './favouriteCoins';

const coin = (coinName: string, percentage: string, profitAmount: string | null = '1') => ({
  coinName,
  percentage,
  profitAmount,
  tradeCount: 2,
});

test('combines all coins except the four most traded ones', () => {
  const shares = ['8', '40', '7', '30', '5', '10'];
  const coins = listFavouriteCoins(shares.map((share) => coin(`C${share}`, share, '-0.5')));
  expect(coins.map(({ coinName }) => coinName)).toEqual(['C40', 'C30', 'C10', 'C8', 'OTHERS']);
  expect(coins.at(-1)).toMatchObject({ percentage: '12', tradeCount: 4, profitAmount: '-1' });
  expect(findMostTraded(coins)?.coinName).toBe('C40');
});

test('keeps up to four coins unchanged, and prefers the first of equally traded coins', () => {
  const coins = [coin('BTC', '33.33'), coin('ETH', '33.33'), coin('SOL', '33.33')];
  expect(listFavouriteCoins(coins)).toEqual(coins);
  expect(findMostTraded(coins)?.coinName).toBe('BTC');
  expect(findMostTraded([])).toBeUndefined();
});

test.each([
  [
    'zero for a missing profit if others are known',
    [null, '3', null, '1', '2', null],
    ['0', '3', '0', '1', '2'],
  ],
  ['no profits if all are missing', Array(6).fill(null), Array(5).fill(null)],
])('shows %s', (_, profits, expected) => {
  const coins = listFavouriteCoins(
    profits.map((profit, index) => coin(`C${index}`, `${9 - index}`, profit)),
  );
  expect(coins.map(({ profitAmount }) => profitAmount)).toEqual(expected);
});
