import { beforeAll, expect, test } from 'vitest';
import { spotSymbol } from '@/data/markets/symbols/MarketSymbol';
import { readPair } from '@/data/markets/symbols/records';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { chooseSpotSymbol, currentSpotSymbol } from '@/data/spot';
import { initKvStore } from '@/platform/storage';
import { beginOrder, changeFilledPrice, editForm, spotOrderForms } from './spotOrderForms';

beforeAll(() => initKvStore());

const pair = (base: string) =>
  spotSymbol(
    readPair({
      symbol: `${base}usdt`,
      name: `${base}/USDT`,
      showName: '',
      price: 2,
      volume: 5,
      limitVolumeMin: 0,
      limitPriceMin: 0,
      marketBuyMin: 5,
      marketSellMin: 0,
      openQuoteFee: 0,
      sort: 1,
    }),
    'USDT',
  );

const list = (...coins: readonly string[]) => publishSymbols('spot', coins.map(pair), ['USDT']);

test('a price that was typed for a pair isn’t offered for the one that stands in for it', () => {
  const price = () => spotOrderForms.getState().vertical.price;
  list('BTC', 'PEPE');
  chooseSpotSymbol('PEPEUSDT');
  editForm('vertical', (form) => ({ ...form, price: '0.00002' }));
  list('BTC', 'PEPE', 'SOL');
  expect(price()).toBe('0.00002');
  list('BTC', 'SOL');
  expect(currentSpotSymbol()).toBe('BTCUSDT');
  expect(price()).toBe('');
});

test.each([
  ['BUY', true],
  ['SELL', false],
  ['Short', false],
])('a link that says %s finds the form on that side', (side, isBuy) => {
  editForm('vertical', (form) => ({ ...form, isBuy: !isBuy }));
  beginOrder(side);
  expect(spotOrderForms.getState().vertical.isBuy).toBe(isBuy);
});

test('a sum outlasts the price that goes by itself, and buys less at a higher one', () => {
  const now = () => spotOrderForms.getState().vertical;
  const sum = { quantity: '0.01250', amount: '1000', entered: 'amount' } as const;
  editForm('vertical', (form) => ({ ...form, isLimit: true, price: '80000', ...sum }));
  changeFilledPrice('vertical', () => '');
  expect(now()).toMatchObject({ price: '', ...sum });
  changeFilledPrice('vertical', () => '100000');
  expect(now()).toMatchObject({ amount: '1000', quantity: '0.01000' });
});
