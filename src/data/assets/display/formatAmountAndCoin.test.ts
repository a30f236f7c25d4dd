/*
 * Checks that a sum is given under its coin's displayed name, even where that name is also another
 * coin's internal one.
 */
import { expect, onTestFinished, test } from 'vitest';
import { readCoin } from '@/data/markets/coins/Coin';
import { coinStore } from '@/data/markets/coins/coinStore';
import { formatAmountAndCoin } from '.';

test('uses the new name of a renamed coin in messages', () => {
  const before = coinStore.getState();
  onTestFinished(() => coinStore.setState(before));
  const coins = Object.entries({ LUNA2: 'LUNA', LUNA: 'LUNC' }).map(([name, showName]) =>
    readCoin({ name, showName }),
  );
  // `LUNA` is the shown name of one coin and the internal name of another, so looking a label up
  // twice would turn LUNA2 into LUNC.
  coinStore.setState({ byName: new Map(coins.map((coin) => [coin.name, coin])) });
  expect(formatAmountAndCoin({ amount: '12400.50', coin: 'LUNA2' })).toEqual({
    amount: '12,400.5',
    coin: 'LUNA',
  });
  expect(formatAmountAndCoin({ amount: 5, coin: 'LUNA' })).toEqual({ amount: '5', coin: 'LUNC' });
});
