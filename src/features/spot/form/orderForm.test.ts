import { describe, expect, test } from 'vitest';
import { createMarketOrder, spentAmountOf } from '../placing/orderRequest';
import { balancePercentOf, estimateFee, maxTradable } from './orderCalculations';
import {
  autofillPrice,
  canEnterPendingShare,
  emptyForm,
  enterAmount,
  enterBalancePercent,
  enterPrice,
  enterQuantity,
  isSameForm,
  type OrderMarketData,
  type SpotOrderForm,
} from './SpotOrderForm';

const MARKET: OrderMarketData = {
  amountPrecision: 2,
  quantityPrecision: 5,
  lastPrice: '96400',
  available: '1000',
  unit: 'amount',
};

const form = (fields: Partial<SpotOrderForm>): SpotOrderForm => ({
  ...emptyForm({ isBuy: true }),
  ...fields,
});

describe('a limit order', () => {
  const priced = form({ price: '96400' });

  test('calculates quantity and amount from each other, rounded down to the precision of the pair', () => {
    expect(enterQuantity(priced, '0.00123', MARKET)).toMatchObject({ amount: '118.57' });
    expect(enterAmount(priced, '100', MARKET)).toMatchObject({ quantity: '0.00103' });
    expect(enterQuantity(enterAmount(priced, '100', MARKET), '', MARKET).amount).toBe('');
  });

  test('calculates the missing number as soon as it has a price', () => {
    const typed = enterQuantity(form({}), '0.5', MARKET);
    expect(typed.amount).toBe('');
    expect(enterPrice(typed, '90000', MARKET)).toMatchObject({
      quantity: '0.5',
      amount: '45000.00',
    });
    expect(enterPrice(enterAmount(form({}), '900', MARKET), '90000', MARKET)).toMatchObject({
      quantity: '0.01000',
      amount: '900',
    });
  });

  test('counts as unchanged when only the live price has changed', () => {
    const sentForm = enterQuantity(priced, '0.1', MARKET);
    expect(isSameForm(autofillPrice(sentForm, '97000', MARKET), sentForm)).toBe(true);
    expect(isSameForm(enterPrice(sentForm, '90000', MARKET), sentForm)).toBe(false);
  });

  test('gets its size from the slider, and moves the slider when a number is typed', () => {
    const half = enterBalancePercent(priced, 50, MARKET);
    expect(half).toMatchObject({ amount: '500.00', quantity: '0.00518' });
    expect(balancePercentOf(half, MARKET)).toBe(50);
    expect(balancePercentOf(enterQuantity(half, '0.0026', MARKET), MARKET)).toBe(25);
    expect(balancePercentOf(enterQuantity(half, '7', MARKET), MARKET)).toBe(100);
    expect(balancePercentOf(enterBalancePercent(form({}), 30, MARKET), MARKET)).toBe(30);
    // This pair trades only whole coins. The typed 500 buy one coin for 400, but the slider must
    // show 50 %.
    const wholeCoinMarket = { ...MARKET, quantityPrecision: 0 };
    expect(
      balancePercentOf(
        enterAmount(form({ price: '400' }), '500', wholeCoinMarket),
        wholeCoinMarket,
      ),
    ).toBe(50);
  });

  test('shows the amount that the rounded quantity of a sale will bring', () => {
    const market = { ...MARKET, amountPrecision: 2, quantityPrecision: 4, available: '0.26607' };
    const sale = form({ isBuy: false, price: '96400' });
    expect(enterBalancePercent(sale, 100, market)).toMatchObject({
      quantity: '0.2660',
      amount: '25642.40',
    });
    const half = enterBalancePercent({ ...sale, isLimit: false }, 50, {
      ...market,
      lastPrice: '96400.37',
    });
    expect(half.amount).toBe('12821.24');
    expect(createMarketOrder(half, { ...market, lastPrice: '96500' }, 'BTCUSDT')?.volume).toBe(
      '0.1330',
    );
  });

  test('never spends more than the balance, down to the last digit', () => {
    const market = { ...MARKET, amountPrecision: 13, quantityPrecision: 0, available: '0.1' };
    const all = enterBalancePercent(form({ price: '0.0000000026999' }), 100, market);
    const { price, quantity } = all;
    const spent = spentAmountOf({ side: 'BUY', price, volume: quantity, symbol: 'X', type: '1' });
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
    expect(createMarketOrder(order, market, 'BTCUSDT')).toMatchObject({ price: null, volume });
    expect(estimateFee(order, market, '0.001')?.slice(0, 22)).toBe(fee);
  });

  test.each([
    ['buy', 'risen', true, 'quantity', '96500', '1000.00'],
    ['buy', 'fallen', true, 'quantity', '96300', '1000.00'],
    ['sell', 'risen', false, 'amount', '96500', '1000.00000'],
    ['sell', 'fallen', false, 'amount', '96300', '1000.00000'],
  ] as const)(
    'to %s with the whole balance spends all of it, even if the price has %s since',
    (_, _move, isBuy, unit, next, volume) => {
      const market = { ...MARKET, unit };
      const all = enterBalancePercent(form({ isBuy, isLimit: false }), 100, market);
      const moved = { ...market, lastPrice: next };
      expect(createMarketOrder(all, moved, 'BTCUSDT')).toMatchObject({ volume });
    },
  );

  test('keeps the share chosen with the slider when the user taps a price', () => {
    const half = enterBalancePercent(form({ isLimit: false }), 50, MARKET);
    expect(enterPrice(half, '90000', MARKET)).toEqual({
      ...half,
      price: '90000',
      typedPrice: '90000',
    });
  });

  test("can't be placed without a price if its size must be converted", () => {
    const order = form({ isLimit: false, quantity: '1' });
    const market = { ...MARKET, lastPrice: '', unit: 'quantity' } as const;
    expect(createMarketOrder(order, market, 'BTCUSDT')).toBeNull();
    expect(estimateFee(order, market, '0.001')).toBeNull();
    expect(maxTradable(order, market)).toBeNull();
    expect(canEnterPendingShare(enterBalancePercent(order, 50, market), market)).toBe(false);
  });
});

describe('slider and typed numbers', () => {
  const typed = form({ isLimit: false, quantity: '0.001' });
  const market = { ...MARKET, unit: 'quantity' } as const;

  test('replace each other, even before the balance is loaded', () => {
    const withoutBalance = { ...market, available: null };
    expect(maxTradable(typed, withoutBalance)).toBeNull();
    const all = enterBalancePercent(typed, 100, withoutBalance);
    expect(all).toMatchObject({ quantity: '', amount: '' });
    expect(balancePercentOf(all, withoutBalance)).toBe(100);
    expect(canEnterPendingShare(all, withoutBalance)).toBe(false);
    expect(canEnterPendingShare(all, market)).toBe(true);
    const retyped = enterQuantity(all, '0.002', market);
    expect(canEnterPendingShare(retyped, market)).toBe(false);
    expect(createMarketOrder(retyped, market, 'BTCUSDT')?.volume).toBe('192.80');
  });

  test('keep the size of the order when the balance changes afterwards', () => {
    const all = enterBalancePercent(typed, 100, market);
    const richer = { ...market, available: '21000' };
    expect(createMarketOrder(all, richer, 'BTCUSDT')?.volume).toBe('1000.00');
    expect(balancePercentOf(all, richer)).toBe(5);
  });
});

test('keeps the entered number when a price is filled in automatically', () => {
  const withoutBalance = { ...MARKET, available: null };
  const hundred = enterAmount(form({}), '100', MARKET);
  expect(autofillPrice(hundred, '96400', MARKET)).toMatchObject({
    amount: '100',
    quantity: '0.00103',
  });
  const emptied = enterPrice(enterAmount(form({ price: '90000' }), '100', MARKET), '', MARKET);
  expect(autofillPrice(emptied, '96400', MARKET)).toMatchObject({
    amount: '100',
    quantity: '0.00103',
  });
  const half = enterBalancePercent(form({}), 50, withoutBalance);
  expect(autofillPrice(half, '96400', MARKET)).toMatchObject({ amount: '', share: half.share });
});

describe('a size entered before the price', () => {
  const typePrice = (start: SpotOrderForm, price: string) =>
    [...price].reduce(
      (current, _, index) => enterPrice(current, price.slice(0, index + 1), MARKET),
      start,
    );
  const withoutBalance = { ...MARKET, available: null };
  const pendingShare = enterBalancePercent(form({}), 50, withoutBalance);

  test.each([
    ['typed', enterAmount(form({}), '500', MARKET)],
    ['chosen with the slider', enterBalancePercent(form({}), 50, MARKET)],
    [
      'chosen with the slider while the price was being typed',
      enterBalancePercent({ ...pendingShare, price: '1' }, 50, MARKET),
    ],
  ])('stays while the price is typed: an amount %s', (_, start) => {
    const priced = typePrice(start, '12.5');
    expect([Number(priced.amount), priced.quantity]).toEqual([500, '40.00000']);
  });

  test('stays while the price is typed: a quantity', () => {
    const sale = enterBalancePercent(form({ isBuy: false }), 50, MARKET);
    expect(typePrice(sale, '12.5')).toMatchObject({ quantity: '500.00000', amount: '6250.00' });
  });
});

test('calculates the maximum that can be bought or sold', () => {
  expect(maxTradable(form({ price: '96400' }), MARKET)).toBe('0.01037');
  expect(maxTradable(form({ isBuy: false, isLimit: false }), MARKET)).toBe('96400000.00');
});
