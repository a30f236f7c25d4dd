import { expect, test } from 'vitest';
import type { FuturesAccount } from '@/data/assets/accounts';
import { futuresMoneyOf } from '@/data/futures/account';
import { Decimal } from '@/lib/decimal';
import type { ActiveBonus } from './activeBonus';
import {
  availableToOpen,
  marginSourceOf,
  orderFunds,
  paymentWithBonus,
  spendableAmount,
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
const CONTEXT = {
  contract: { symbol: 'BTCUSDT', quote: 'USDT' },
  own: new Decimal(100),
  accountBonus: null,
};
const TRADING_BONUS = { couponType: 'COUPON_TRADING_BONUS', symbolConfig: '["all"]' };

test.each([
  ['all that is left after its part of the fee', {}, 110, 9, 21],
  ['only its share of the margin', { availableAmount: '300' }, 200, 15, 15],
  ['no part of the fee if it is trial funds', { couponType: 'COUPON_TRIAL_FUNDS' }, 110, 10, 20],
  [
    'the whole margin if it is a trading bonus',
    { ...TRADING_BONUS, availableAmount: '32' },
    32,
    30,
    0,
  ],
])('lets a bonus pay %s', (_, changes, maxCost, byBonus, own) => {
  const funds = orderFunds({ ...BONUS, ...changes }, CONTEXT);
  expect(funds && spendableAmount(funds)?.toNumber()).toBe(maxCost);
  const cost = { margin: new Decimal(30), fee: new Decimal(2), leverage: 20 };
  const payment = funds && paymentWithBonus(funds, cost);
  expect([payment?.byBonus.toNumber(), payment?.own.toNumber()]).toEqual([byBonus, own]);
});

test.each([
  ['for a contract that it does not list', { symbolConfig: '["E_ETHUSDT"]' }, 20],
  ['without a list of contracts', { symbolConfig: '' }, 20],
  ['with an invalid list of contracts', { symbolConfig: '[' }, 20],
  ['in another coin', { symbol: 'USDC' }, 20],
  ['for an order above its maximum leverage', {}, 51],
  ['without a maximum leverage', { leverageConfig: null }, 20],
  ['that is smaller than margin and fee', { availableAmount: '31.9' }, 20],
])('does not use a trading bonus %s', (_, changes, leverage) => {
  const funds = orderFunds(
    { ...BONUS, ...TRADING_BONUS, availableAmount: '32', ...changes },
    CONTEXT,
  );
  const cost = { margin: new Decimal(30), fee: new Decimal(2), leverage };
  expect(funds && paymentWithBonus(funds, cost)).toBeNull();
});

test('uses trial funds with any leverage', () => {
  const funds = orderFunds(BONUS, CONTEXT);
  const cost = { margin: new Decimal(4), fee: new Decimal(0), leverage: 51 };
  expect(funds && paymentWithBonus(funds, cost)?.byBonus.toNumber()).toBe(2);
});

test.each(['S_BTCUSDT', 'S-BTC-USDT', 's_btc-usdt'])(
  'recognises the contract type in %s',
  (name) => {
    const withContractType = (contractType: string) => ({
      ...CONTEXT,
      contract: { ...CONTEXT.contract, record: { contractType } },
    });
    const listed = { ...BONUS, symbolConfig: JSON.stringify([name]) };
    expect(orderFunds(listed, withContractType('S'))).not.toBeNull();
    expect(orderFunds(listed, withContractType(''))).toBeNull();
  },
);

test('uses only own money if the trial funds cannot pay for the contract', () => {
  const forOtherContract = { ...BONUS, symbolConfig: '["E_ETHUSDT"]' };
  expect(orderFunds(forOtherContract, CONTEXT)).toBeNull();
  expect(orderFunds({ ...BONUS, availableAmount: '0' }, CONTEXT)).toBeNull();
  expect(
    orderFunds({ ...forOtherContract, couponType: 'COUPON_TRIAL_FUNDS' }, CONTEXT),
  ).not.toBeNull();
});

test('takes the amount from the account if the bonus does not contain it, except for a trading bonus', () => {
  const withoutAmount = { ...BONUS, availableAmount: null };
  const account = { ...CONTEXT, accountBonus: new Decimal(7) };
  expect(orderFunds(withoutAmount, account)?.remainingBonus.toNumber()).toBe(7);
  expect(orderFunds(BONUS, account)?.remainingBonus.toNumber()).toBe(10);
  expect(
    orderFunds({ ...withoutAmount, ...TRADING_BONUS }, account)?.remainingBonus.toNumber(),
  ).toBe(0);
});

test.each([
  [{ availableForOpen: '9', availableAmount: '8', principal: '7' }, '9', '7'],
  [{ availableForOpen: '', availableAmount: '8', principal: '' }, '8', '8'],
  [{ principal: '7' }, '7', '7'],
  [{ availableForOpen: '0', availableAmount: '8' }, '0', '8'],
  [{}, '0', '0'],
  [{ availableForOpen: '-5', principal: '-5' }, '0', '0'],
])(
  'with the balance %j, lets positions cost %s, or %s if the bonus cannot be used',
  (amounts, all, own) => {
    const money = futuresMoneyOf([{ symbol: 'USDT', ...amounts } as FuturesAccount], 'USDT');
    expect(
      [false, true].map((isBonusExcluded) =>
        availableToOpen({ funds: null, isBonusExcluded, money })?.toString(),
      ),
    ).toEqual([all, own]);
  },
);

test('returns which money pays for an order, or null if a bonus may pay but there is none', () => {
  const funds = orderFunds(BONUS, CONTEXT);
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
  ['its share in addition to own money', { availableAmount: '300', bonusRatio: '20' }, 25],
  ['its whole balance if it is a trading bonus', TRADING_BONUS, 10],
  [
    'nothing to a contract that it does not list',
    { ...TRADING_BONUS, symbolConfig: '["E_ETHUSDT"]' },
    0,
  ],
])('lets a bonus contribute %s', (_, changes, expected) => {
  const funds = orderFunds({ ...BONUS, ...changes }, CONTEXT);
  expect(funds && usableBonus(funds).toNumber()).toBe(expected);
});
