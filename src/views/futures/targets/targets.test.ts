import { expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { ALL, contractsOfPart, type Part } from '../sheets/Part';
import {
  aimOf,
  earlierLiquidation,
  NO_TARGET,
  outcomeOf,
  type TargetEntry,
  withAim,
} from './TargetEntry';
import { whyRefused } from './whyRefused';

const d = (text: string) => new Decimal(text);
const aimed = (kind: TargetKind, side: Side = 'long', quantity = '0.2') => ({
  kind,
  quantity: d(quantity),
  isIsolated: true,
  holding: { side, quantity: d('0.5'), entryPrice: d('60000'), margin: d('1500') },
});

test.each<[string, TargetKind, Side, Partial<TargetEntry>, string, string]>([
  ['a gain', 'takeProfit', 'long', {}, '120', '60600'],
  ['a gain of a short position', 'takeProfit', 'short', {}, '120', '59400'],
  ['a loss', 'stopLoss', 'long', {}, '120', '59400'],
  ['a return', 'takeProfit', 'long', { aim: 'return' }, '50', '61500'],
  [
    'a price with more digits than the contract has',
    'takeProfit',
    'long',
    {},
    '0.0123',
    '60000.06',
  ],
  ['nothing', 'takeProfit', 'long', { triggerPrice: '61000' }, '', ''],
])('%s sets the trigger price', (_, kind, side, fields, typed, price) => {
  const entry = withAim({ ...NO_TARGET, ...fields }, typed, aimed(kind, side), 2);
  expect(entry.triggerPrice).toBe(price);
  expect(aimOf(entry, aimed(kind, side)).text).toBe(typed);
});

test('with more to close, the price that was worked out stays, and says what it brings now', () => {
  const entry = withAim(NO_TARGET, '120', aimed('takeProfit'), 2);
  expect(aimOf(entry, aimed('takeProfit', 'long', '0.3')).text).toBe('180');
});

test('with a limit it sets the price of the order, and without a quantity none', () => {
  const limit = { ...NO_TARGET, triggerPrice: '60100', price: '60200' };
  expect(withAim(limit, '120', aimed('takeProfit'), 2)).toMatchObject({
    triggerPrice: '60100',
    price: '60600',
  });
  expect(withAim(NO_TARGET, '120', aimed('takeProfit', 'long', '0'), 2).triggerPrice).toBe('');
});

test('a price tells what it brings, also a stop that secures a gain', () => {
  const entry = { ...NO_TARGET, triggerPrice: '60600' };
  const { profit, share } = outcomeOf(entry, aimed('stopLoss'));
  expect([profit?.toString(), share?.toString()]).toEqual(['120', '0.2']);
  expect(aimOf(entry, aimed('stopLoss'))).toEqual({ text: '120', isLoss: false });
  expect(aimOf({ ...entry, aim: 'return' }, aimed('takeProfit', 'short'))).toEqual({
    text: '20',
    isLoss: true,
  });
  expect(outcomeOf(NO_TARGET, aimed('takeProfit'))).toEqual({ profit: null, share: null });
});

test('no stop promises more than can be lost, or what liquidation comes before', () => {
  const entry = { ...NO_TARGET, triggerPrice: '56250' };
  const stop = aimed('stopLoss', 'long', '0.5');
  const told = ({ profit, share }: ReturnType<typeof outcomeOf>) => [profit, share].map(String);
  expect(told(outcomeOf(entry, stop))).toEqual(['-1500', '-1']);
  expect(told(outcomeOf(entry, { ...stop, isIsolated: false }))).toEqual(['-1875', '-1.25']);
  const liquidation = d('57272');
  expect(earlierLiquidation(entry, { ...stop, liquidation })).toBe(liquidation);
  expect(
    earlierLiquidation({ ...entry, triggerPrice: '57300' }, { ...stop, liquidation }),
  ).toBeNull();
  expect(earlierLiquidation(entry, { ...stop, liquidation: 'never' })).toBeNull();
});

const say = (key: string, words: Record<string, string> = {}) =>
  [key, ...Object.values(words)].join(' ').replaceAll('trade_', '');

test.each<[string, Side, TargetKind, string, string | null, string | null]>([
  ['above the price', 'long', 'takeProfit', '100.01', null, null],
  ['at the price', 'long', 'takeProfit', '100', null, 'tpslTrigger tpslHigher'],
  ['at the price', 'short', 'takeProfit', '100', null, 'tpslTrigger tpslLower'],
  ['above the price', 'long', 'stopLoss', '101', null, 'tpslTrigger tpslLower'],
  ['above the price', 'short', 'stopLoss', '101', null, null],
  ['with an order below the price', 'long', 'takeProfit', '101', '99', 'tpslOrder tpslHigher'],
  ['with an order without a price', 'long', 'takeProfit', '101', '', 'toastStopProfit'],
])('%s: a %s position’s %s', (_, side, kind, triggerPrice, price, expected) => {
  const reason = whyRefused([{ kind, triggerPrice, price }], side, d('100'), say);
  if (expected) expect(reason).toContain(expected);
  else expect(reason).toBeNull();
});

test.each<[string, Part, string]>([
  ['half of an odd number', { ratio: 50, of: d('7') }, '3'],
  ['all', ALL, '7'],
  ['typed coins', { coins: '0.0025' }, '2'],
  ['more than there is', { coins: '5' }, '7'],
])('%s comes to whole contracts', (_, part, contracts) => {
  const contract = { multiplier: '0.001' } as Contract;
  expect(contractsOfPart(part, d('7'), contract)?.toString()).toBe(contracts);
});
