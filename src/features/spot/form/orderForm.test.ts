import { describe, expect, test } from 'vitest';
import { marketOrder, spentBy } from '../placing/orderRequest';
import { estimatedFee, mostTradable, ratioOf } from './figures';
import {
  emptyForm,
  givePrice,
  isSameEntry,
  isShareDue,
  moveRatio,
  type OrderMarket,
  type SpotOrderForm,
  typeAmount,
  typePrice,
  typeQuantity,
} from './SpotOrderForm';

const MARKET: OrderMarket = {
  amountPrecision: 2,
  quantityPrecision: 5,
  lastPrice: '96400',
  available: '1000',
  unit: 'amount',
};

const form = (fields: Partial<SpotOrderForm>): SpotOrderForm => ({ ...emptyForm(true), ...fields });

describe('a limit order', () => {
  const priced = form({ price: '96400' });

  test('keeps quantity and amount in step, cut to the precision of the pair', () => {
    expect(typeQuantity(priced, '0.00123', MARKET)).toMatchObject({ amount: '118.57' });
    expect(typeAmount(priced, '100', MARKET)).toMatchObject({ quantity: '0.00103' });
    expect(typeQuantity(typeAmount(priced, '100', MARKET), '', MARKET).amount).toBe('');
  });

  test('has no amount without a price, and gets one with it', () => {
    const typed = typeQuantity(form({}), '0.5', MARKET);
    expect(typed.amount).toBe('');
    expect(typePrice(typed, '90000', MARKET)).toMatchObject({
      quantity: '0.5',
      amount: '45000.00',
    });
    expect(typePrice(typeAmount(form({}), '900', MARKET), '90000', MARKET)).toMatchObject({
      quantity: '0.01000',
      amount: '900',
    });
  });

  test('is the same entry as long as the user changes nothing of it', () => {
    const sent = typeQuantity(priced, '0.1', MARKET);
    expect(isSameEntry(givePrice(sent, '97000', MARKET), sent)).toBe(true);
    expect(isSameEntry(typePrice(sent, '90000', MARKET), sent)).toBe(false);
  });

  test('follows the slider, and the slider follows what is typed', () => {
    const half = moveRatio(priced, 50, MARKET);
    expect(half).toMatchObject({ amount: '500.00', quantity: '0.00518' });
    expect(ratioOf(half, MARKET)).toBe(50);
    expect(ratioOf(typeQuantity(half, '0.0026', MARKET), MARKET)).toBe(25);
    expect(ratioOf(typeQuantity(half, '7', MARKET), MARKET)).toBe(100);
    expect(ratioOf(moveRatio(form({}), 30, MARKET), MARKET)).toBe(30);
    // Of 500 the whole coins of this pair cost 400.
    const whole = { ...MARKET, quantityPrecision: 0 };
    expect(ratioOf(typeAmount(form({ price: '400' }), '500', whole), whole)).toBe(50);
  });

  test('promises for a sale what the quantity brings that is sold', () => {
    const market = { ...MARKET, amountPrecision: 2, quantityPrecision: 4, available: '0.26607' };
    const sale = form({ isBuy: false, price: '96400' });
    expect(moveRatio(sale, 100, market)).toMatchObject({ quantity: '0.2660', amount: '25642.40' });
    const half = moveRatio({ ...sale, isLimit: false }, 50, { ...market, lastPrice: '96400.37' });
    expect(half.amount).toBe('12821.24');
    expect(marketOrder(half, { ...market, lastPrice: '96500' }, 'BTCUSDT')?.volume).toBe('0.1330');
  });

  test('never takes more than there is, to the last digit', () => {
    const market = { ...MARKET, amountPrecision: 13, quantityPrecision: 0, available: '0.1' };
    const all = moveRatio(form({ price: '0.0000000026999' }), 100, market);
    const { price, quantity } = all;
    const spent = spentBy({ side: 'BUY', price, volume: quantity, symbol: 'X', type: '1' });
    expect(spent.lte('0.1')).toBe(true);
    expect(spent.plus(price).gt('0.1')).toBe(true);
  });
});

describe('a market order', () => {
  test.each([
    [
      'to buy for an amount',
      true,
      'amount',
      { amount: '250.5' },
      '250.5',
      '0.00000259854771784232',
    ],
    ['to buy a quantity', true, 'quantity', { quantity: '0.0026' }, '250.64', '0.0000026'],
    ['to sell a quantity', false, 'quantity', { quantity: '0.0026' }, '0.0026', '0.25064'],
    ['to sell for an amount', false, 'amount', { amount: '250' }, '0.00259', '0.25'],
  ] as const)('%s is sent in the coin that it spends', (_, isBuy, unit, entered, volume, fee) => {
    const order = form({ isBuy, isLimit: false, ...entered });
    const market = { ...MARKET, unit };
    expect(marketOrder(order, market, 'BTCUSDT')).toMatchObject({ price: null, volume });
    expect(estimatedFee(order, market, '0.001')?.slice(0, 22)).toBe(fee);
  });

  test.each([
    ['buy', 'risen', true, 'quantity', '96500', '1000.00'],
    ['buy', 'fallen', true, 'quantity', '96300', '1000.00'],
    ['sell', 'risen', false, 'amount', '96500', '1000.00000'],
    ['sell', 'fallen', false, 'amount', '96300', '1000.00000'],
  ] as const)(
    'to %s with everything leaves no rest when the price has %s',
    (_, _move, isBuy, unit, next, volume) => {
      const market = { ...MARKET, unit };
      const all = moveRatio(form({ isBuy, isLimit: false }), 100, market);
      const moved = { ...market, lastPrice: next };
      expect(marketOrder(all, moved, 'BTCUSDT')).toMatchObject({ volume });
    },
  );

  test('keeps what the slider has taken when a price is tapped', () => {
    const half = moveRatio(form({ isLimit: false }), 50, MARKET);
    expect(typePrice(half, '90000', MARKET)).toEqual({
      ...half,
      price: '90000',
      typedPrice: '90000',
    });
  });

  test('waits for a price where it must convert', () => {
    const order = form({ isLimit: false, quantity: '1' });
    const market = { ...MARKET, lastPrice: '', unit: 'quantity' } as const;
    expect(marketOrder(order, market, 'BTCUSDT')).toBeNull();
    expect(estimatedFee(order, market, '0.001')).toBeNull();
    expect(mostTradable(order, market)).toBeNull();
    expect(isShareDue(moveRatio(order, 50, market), market)).toBe(false);
  });
});

describe('of the slider and what was typed, the last one counts', () => {
  const typed = form({ isLimit: false, quantity: '0.001' });
  const market = { ...MARKET, unit: 'quantity' } as const;

  test('before the balance is known', () => {
    const early = { ...market, available: null };
    expect(mostTradable(typed, early)).toBeNull();
    const all = moveRatio(typed, 100, early);
    expect(all).toMatchObject({ quantity: '', amount: '' });
    expect(ratioOf(all, early)).toBe(100);
    expect(isShareDue(all, early)).toBe(false);
    expect(isShareDue(all, market)).toBe(true);
    const retyped = typeQuantity(all, '0.002', market);
    expect(isShareDue(retyped, market)).toBe(false);
    expect(marketOrder(retyped, market, 'BTCUSDT')?.volume).toBe('192.80');
  });

  test('and what it took then is what leaves, whatever arrives afterwards', () => {
    const all = moveRatio(typed, 100, market);
    const richer = { ...market, available: '21000' };
    expect(marketOrder(all, richer, 'BTCUSDT')?.volume).toBe('1000.00');
    expect(ratioOf(all, richer)).toBe(5);
  });
});

test('what was entered stays when a price comes by itself', () => {
  const early = { ...MARKET, available: null };
  const hundred = typeAmount(form({}), '100', MARKET);
  expect(givePrice(hundred, '96400', MARKET)).toMatchObject({ amount: '100', quantity: '0.00103' });
  const emptied = typePrice(typeAmount(form({ price: '90000' }), '100', MARKET), '', MARKET);
  expect(givePrice(emptied, '96400', MARKET)).toMatchObject({ amount: '100', quantity: '0.00103' });
  const half = moveRatio(form({}), 50, early);
  expect(givePrice(half, '96400', MARKET)).toMatchObject({ amount: '', share: half.share });
});

describe('an amount that was there before the price', () => {
  const typePriceOf = (start: SpotOrderForm, price: string) =>
    [...price].reduce((now, _, at) => typePrice(now, price.slice(0, at + 1), MARKET), start);
  const early = { ...MARKET, available: null };
  const awaited = moveRatio(form({}), 50, early);

  test.each([
    ['typed', typeAmount(form({}), '500', MARKET)],
    ['taken by the slider', moveRatio(form({}), 50, MARKET)],
    ['taken while the price was being typed', moveRatio({ ...awaited, price: '1' }, 50, MARKET)],
  ])('stays while one is typed: %s', (_, start) => {
    const priced = typePriceOf(start, '12.5');
    expect([Number(priced.amount), priced.quantity]).toEqual([500, '40.00000']);
  });

  test('and so does a quantity', () => {
    const sale = moveRatio(form({ isBuy: false }), 50, MARKET);
    expect(typePriceOf(sale, '12.5')).toMatchObject({ quantity: '500.00000', amount: '6250.00' });
  });
});

test('tells the most that can be traded', () => {
  expect(mostTradable(form({ price: '96400' }), MARKET)).toBe('0.01037');
  expect(mostTradable(form({ isBuy: false, isLimit: false }), MARKET)).toBe('96400000.00');
});
