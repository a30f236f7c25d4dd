import { beforeAll, expect, test } from 'vitest';
import { toSpotSymbol } from '@/data/markets/symbols/MarketSymbol';
import { readPair } from '@/data/markets/symbols/symbolRecords';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { currentSpotSymbol, selectSpotSymbol } from '@/data/spot';
import { initKvStore } from '@/platform/storage';
import {
  resetSpotForms,
  spotOrderForms,
  updateAutofilledPrice,
  updateSpotForm,
} from './spotOrderForms';

beforeAll(() => initKvStore());

const pair = (base: string) =>
  toSpotSymbol(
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

const listPairs = (...coins: readonly string[]) =>
  publishSymbols('spot', coins.map(pair), ['USDT']);

test('clears a typed price when its pair is delisted and replaced by another one', () => {
  const price = () => spotOrderForms.getState().bothSides.price;
  listPairs('BTC', 'PEPE');
  selectSpotSymbol('PEPEUSDT');
  updateSpotForm('bothSides', (form) => ({ ...form, price: '0.00002' }));
  listPairs('BTC', 'PEPE', 'SOL');
  expect(price()).toBe('0.00002');
  listPairs('BTC', 'SOL');
  expect(currentSpotSymbol()).toBe('BTCUSDT');
  expect(price()).toBe('');
});

test.each([
  ['BUY', true],
  ['SELL', false],
  ['Short', false],
])('selects the right side of the form for a link with %s', (side, isBuy) => {
  updateSpotForm('bothSides', (form) => ({ ...form, isBuy: !isBuy }));
  resetSpotForms(side);
  expect(spotOrderForms.getState().bothSides.isBuy).toBe(isBuy);
});

test('keeps the amount while the live price is missing, and recalculates the quantity for the next price', () => {
  const currentForm = () => spotOrderForms.getState().bothSides;
  const entries = { quantity: '0.01250', amount: '1000', entered: 'amount' } as const;
  updateSpotForm('bothSides', (form) => ({ ...form, isLimit: true, price: '80000', ...entries }));
  updateAutofilledPrice('bothSides', () => '');
  expect(currentForm()).toMatchObject({ price: '', ...entries });
  updateAutofilledPrice('bothSides', () => '100000');
  expect(currentForm()).toMatchObject({ amount: '1000', quantity: '0.01000' });
});
