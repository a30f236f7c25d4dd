import { expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { contractsOfPart, type PositionPart, WHOLE_POSITION } from '../sheets/PositionPart';
import { findTargetProblem } from './findTargetProblem';
import {
  applyTypedProfit,
  liquidationBeforeTarget,
  NO_TARGET,
  profitFieldOf,
  type TargetEntry,
  targetProfitOf,
} from './TargetEntry';

const d = (text: string) => new Decimal(text);
const scopeOf = (kind: TargetKind, side: Side = 'long', quantity = '0.2') => ({
  kind,
  quantity: d(quantity),
  isIsolated: true,
  holding: { side, quantity: d('0.5'), entryPrice: d('60000'), margin: d('1500') },
});

test.each<[string, TargetKind, Side, Partial<TargetEntry>, string, string]>([
  ['a profit', 'takeProfit', 'long', {}, '120', '60600'],
  ['a profit of a short position', 'takeProfit', 'short', {}, '120', '59400'],
  ['a loss', 'stopLoss', 'long', {}, '120', '59400'],
  ['a return', 'takeProfit', 'long', { profitType: 'return' }, '50', '61500'],
  ['a profit for which the price must be rounded', 'takeProfit', 'long', {}, '0.0123', '60000.06'],
  ['an empty field, which clears it', 'takeProfit', 'long', { triggerPrice: '61000' }, '', ''],
])('calculates the trigger price from %s', (_, kind, side, fields, typed, price) => {
  const entry = applyTypedProfit({ ...NO_TARGET, ...fields }, typed, scopeOf(kind, side), 2);
  expect(entry.triggerPrice).toBe(price);
  expect(profitFieldOf(entry, scopeOf(kind, side)).text).toBe(typed);
});

test('keeps the calculated price when the quantity grows, and updates the profit', () => {
  const entry = applyTypedProfit(NO_TARGET, '120', scopeOf('takeProfit'), 2);
  expect(profitFieldOf(entry, scopeOf('takeProfit', 'long', '0.3')).text).toBe('180');
});

test('calculates the limit price instead if the target has one, and no price without a quantity', () => {
  const limit = { ...NO_TARGET, triggerPrice: '60100', price: '60200' };
  expect(applyTypedProfit(limit, '120', scopeOf('takeProfit'), 2)).toMatchObject({
    triggerPrice: '60100',
    price: '60600',
  });
  expect(
    applyTypedProfit(NO_TARGET, '120', scopeOf('takeProfit', 'long', '0'), 2).triggerPrice,
  ).toBe('');
});

test('calculates the profit and return at a price, even for a stop loss that secures a profit', () => {
  const entry = { ...NO_TARGET, triggerPrice: '60600' };
  const { profit, returnRate } = targetProfitOf(entry, scopeOf('stopLoss'));
  expect([profit?.toString(), returnRate?.toString()]).toEqual(['120', '0.2']);
  expect(profitFieldOf(entry, scopeOf('stopLoss'))).toEqual({ text: '120', isLoss: false });
  expect(profitFieldOf({ ...entry, profitType: 'return' }, scopeOf('takeProfit', 'short'))).toEqual(
    {
      text: '20',
      isLoss: true,
    },
  );
  expect(targetProfitOf(NO_TARGET, scopeOf('takeProfit'))).toEqual({
    profit: null,
    returnRate: null,
  });
});

test('limits the loss of an isolated position to its margin, and detects an earlier liquidation', () => {
  const entry = { ...NO_TARGET, triggerPrice: '56250' };
  const stop = scopeOf('stopLoss', 'long', '0.5');
  const textsOf = ({ profit, returnRate }: ReturnType<typeof targetProfitOf>) =>
    [profit, returnRate].map(String);
  expect(textsOf(targetProfitOf(entry, stop))).toEqual(['-1500', '-1']);
  expect(textsOf(targetProfitOf(entry, { ...stop, isIsolated: false }))).toEqual([
    '-1875',
    '-1.25',
  ]);
  const liquidation = d('57272');
  expect(liquidationBeforeTarget(entry, { ...stop, liquidation })).toBe(liquidation);
  expect(
    liquidationBeforeTarget({ ...entry, triggerPrice: '57300' }, { ...stop, liquidation }),
  ).toBeNull();
  expect(liquidationBeforeTarget(entry, { ...stop, liquidation: 'never' })).toBeNull();
});

const translate = (key: string, words: Record<string, string> = {}) =>
  [key, ...Object.values(words)].join(' ').replaceAll('trade_', '');

test.each<[string, Side, TargetKind, string, string | null, string | null]>([
  ['above the price', 'long', 'takeProfit', '100.01', null, null],
  ['at the price', 'long', 'takeProfit', '100', null, 'tpslTrigger tpslHigher'],
  ['at the price', 'short', 'takeProfit', '100', null, 'tpslTrigger tpslLower'],
  ['above the price', 'long', 'stopLoss', '101', null, 'tpslTrigger tpslLower'],
  ['above the price', 'short', 'stopLoss', '101', null, null],
  ['with a limit price below the price', 'long', 'takeProfit', '101', '99', 'tpslOrder tpslHigher'],
  ['with an empty limit price', 'long', 'takeProfit', '101', '', 'toastStopProfit'],
])('checks a target %s: %s position, %s', (_, side, kind, triggerPrice, price, expected) => {
  const reason = findTargetProblem([{ kind, triggerPrice, price }], side, d('100'), translate);
  if (expected) expect(reason).toContain(expected);
  else expect(reason).toBeNull();
});

test.each<[string, PositionPart, string]>([
  ['half of an odd number of contracts', { percent: 50, sizeWhenSelected: d('7') }, '3'],
  ['the whole position', WHOLE_POSITION, '7'],
  ['a typed quantity of coins', { coins: '0.0025' }, '2'],
  ['more coins than the position', { coins: '5' }, '7'],
])('converts %s to whole contracts', (_, part, contracts) => {
  const contract = { multiplier: '0.001' } as Contract;
  expect(contractsOfPart(part, d('7'), contract)?.toString()).toBe(contracts);
});
