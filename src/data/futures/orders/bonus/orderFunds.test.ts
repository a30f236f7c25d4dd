import { expect, test } from 'vitest';
import type { FuturesAccount } from '@/data/assets/accounts';
import { futuresMoneyOf } from '@/data/futures/account';
import { Decimal } from '@/lib/decimal';
import type { ActiveBonus } from './activeBonus';
import {
  availableFor,
  marginSourceOf,
  orderFunds,
  paymentWithBonus,
  spendable,
  usableBonus,
} from './orderFunds';

const BONUS: ActiveBonus = {
  couponId: '1',
  couponType: 'COUPON_SUPER_TRIAL_FUNDS',
  symbol: 'USDT',
  availableBonus: null,
  availableAmount: '10',
  frozenAmount: '0',
  amountTotal: '10',
  amountUsed: '0',
  bonusRatio: '50',
  percentage: null,
  realMarginRatio: null,
  expireAt: null,
  symbolConfig: null,
  leverageConfig: '{"maxLeverage":50}',
};
const place = {
  contract: { symbol: 'BTCUSDT', quote: 'USDT' },
  own: new Decimal(100),
  accountBonus: null,
};
const trading = { couponType: 'COUPON_TRADING_BONUS', symbolConfig: '["all"]' };

test.each([
  ['its share', {}, 110, 9, 21],
  ['no more than own money carries', { availableAmount: '300' }, 200, 15, 15],
  ['margin only', { couponType: 'COUPON_TRIAL_FUNDS' }, 110, 10, 20],
  ['all', { ...trading, availableAmount: '32' }, 32, 30, 0],
])('a bonus pays %s', (_, changes, most, byBonus, own) => {
  const funds = orderFunds({ ...BONUS, ...changes }, place);
  expect(funds && spendable(funds)?.toNumber()).toBe(most);
  const cost = { margin: new Decimal(30), fee: new Decimal(2), leverage: 20 };
  const payment = funds && paymentWithBonus(funds, cost);
  expect([payment?.byBonus.toNumber(), payment?.own.toNumber()]).toEqual([byBonus, own]);
});

test.each([
  ['another contract', { symbolConfig: '["E_ETHUSDT"]' }, 20],
  ['no list', { symbolConfig: '' }, 20],
  ['a broken list', { symbolConfig: '[' }, 20],
  ['another coin', { symbol: 'USDC' }, 20],
  ['more leverage', {}, 51],
  ['no leverage', { leverageConfig: null }, 20],
  ['a larger amount', { availableAmount: '31.9' }, 20],
])('a trading bonus does not pay with %s', (_, changes, leverage) => {
  const funds = orderFunds({ ...BONUS, ...trading, availableAmount: '32', ...changes }, place);
  const cost = { margin: new Decimal(30), fee: new Decimal(2), leverage };
  expect(funds && paymentWithBonus(funds, cost)).toBeNull();
});

test('trial funds pay with any leverage', () => {
  const funds = orderFunds(BONUS, place);
  const cost = { margin: new Decimal(4), fee: new Decimal(0), leverage: 51 };
  expect(funds && paymentWithBonus(funds, cost)?.byBonus.toNumber()).toBe(2);
});

test.each(['S_BTCUSDT', 'S-BTC-USDT', 's_btc-usdt'])('%s names a contract of its kind', (name) => {
  const ofKind = (contractType: string) => ({
    ...place,
    contract: { ...place.contract, record: { contractType } },
  });
  const listed = { ...BONUS, symbolConfig: JSON.stringify([name]) };
  expect(orderFunds(listed, ofKind('S'))).not.toBeNull();
  expect(orderFunds(listed, ofKind(''))).toBeNull();
});

test('trial funds that cannot pay here leave everything to own money', () => {
  const elsewhere = { ...BONUS, symbolConfig: '["E_ETHUSDT"]' };
  expect(orderFunds(elsewhere, place)).toBeNull();
  expect(orderFunds({ ...BONUS, availableAmount: '0' }, place)).toBeNull();
  expect(orderFunds({ ...elsewhere, couponType: 'COUPON_TRIAL_FUNDS' }, place)).not.toBeNull();
});

test('what a bonus doesn’t say itself, the account says; a trading bonus has only its own', () => {
  const silent = { ...BONUS, availableAmount: null };
  const account = { ...place, accountBonus: new Decimal(7) };
  expect(orderFunds(silent, account)?.free.toNumber()).toBe(7);
  expect(orderFunds(BONUS, account)?.free.toNumber()).toBe(10);
  expect(orderFunds({ ...silent, ...trading }, account)?.free.toNumber()).toBe(0);
});

test.each([
  [{ availableForOpen: '9', availableAmount: '8', principal: '7' }, '9', '7'],
  [{ availableForOpen: '', availableAmount: '8', principal: '' }, '8', '8'],
  [{ principal: '7' }, '7', '7'],
  [{ availableForOpen: '0', availableAmount: '8' }, '0', '8'],
  [{}, '0', '0'],
  [{ availableForOpen: '-5', principal: '-5' }, '0', '0'],
])('of %j %s can be opened with, %s where a bonus is barred', (sent, all, own) => {
  const money = futuresMoneyOf([{ symbol: 'USDT', ...sent } as FuturesAccount], 'USDT');
  expect([false, true].map((isBarred) => availableFor(null, isBarred, money)?.toString())).toEqual([
    all,
    own,
  ]);
});

test('an order names its money, and nothing where a bonus was welcome and there is none', () => {
  const funds = orderFunds(BONUS, place);
  expect([marginSourceOf(funds, true), marginSourceOf(funds, false)]).toEqual([
    'TRIAL_AND_PRINCIPAL',
    'PRINCIPAL_ONLY',
  ]);
  expect([marginSourceOf(null, true), marginSourceOf(null, false)]).toEqual([
    null,
    'PRINCIPAL_ONLY',
  ]);
});

test.each([
  ['its share beside own money', { availableAmount: '300', bonusRatio: '20' }, 25],
  ['all of it', trading, 10],
  ['nothing for another contract', { ...trading, symbolConfig: '["E_ETHUSDT"]' }, 0],
])('a bonus can give %s', (_, changes, most) => {
  const funds = orderFunds({ ...BONUS, ...changes }, place);
  expect(funds && usableBonus(funds).toNumber()).toBe(most);
});
