import { randomBytes } from 'node:crypto';
import { expect, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  deductedAmount,
  findCreationProblem,
  isLargePacket,
  luckyShares,
  type PacketKind,
  packetState,
} from '.';
import { splitAfter } from './luckyShares';

const draft = (kind: PacketKind, amount: string, count: number, decimals: number) => ({
  kind,
  amount: new Decimal(amount),
  count,
  decimals,
});
const dollars = (amount: string) => new Decimal(amount);

test.each([
  ['normal', '10', 3, 2, '9.99'],
  ['normal', '10', 3, 0, '9'],
  ['lucky', '10', 3, 2, '10'],
] as const)(
  'calculates the deducted amount of a %s packet of %s for %d users',
  (kind, amount, count, decimals, deducted) => {
    expect(String(deductedAmount(draft(kind, amount, count, decimals)))).toBe(deducted);
  },
);

test.each([
  [draft('lucky', '0.09', 10, 2), '1', '1', 'tooSmall'],
  [draft('lucky', '0.10', 10, 2), '1', '0.1', null],
  [draft('lucky', '0.3', 1, 6), '0.3', '1', null],
  [draft('lucky', '0.300001', 1, 6), '0.3', '1', 'moreThanAvailable'],
  [draft('lucky', '1', 1, 6), null, '1', 'unknownWorth'],
  [draft('lucky', '1', 1, 6), '1', null, 'unknownWorth'],
  [draft('lucky', '1', 1, 6), '1', '0.009', 'belowMinWorth'],
  [draft('lucky', '1', 101, 6), '1', '1', 'wrongCount'],
  [draft('lucky', '0', 1, 6), '1', '1', 'noAmount'],
])('checks the packet %o with %s available, worth %s: %s', (packet, available, worth, problem) => {
  const decimalOrNull = (value: string | null) => value && dollars(value);
  expect(
    findCreationProblem(packet, decimalOrNull(available) || null, decimalOrNull(worth) || null),
  ).toBe(problem);
});

test('treats only packets above 500 USDT as large', () => {
  expect([dollars('500'), dollars('500.01')].map(isLargePacket)).toEqual([false, true]);
});

const randomBelow = (limit: bigint) => BigInt(`0x${randomBytes(16).toString('hex')}`) % limit;

test('splits the whole packet into random shares, none of which is empty', () => {
  expect(splitAfter(100n, [65n, 20n])).toEqual([20n, 45n, 35n]);
  expect(luckyShares(dollars('0.03'), 3, 2, randomBelow).map(String)).toEqual([
    '0.01',
    '0.01',
    '0.01',
  ]);
  for (let round = 0; round < 1000; round++) {
    const count = 1 + (round % 100);
    const total = dollars('0.01').times(count + (round % 7) * 1234);
    const shares = luckyShares(total, count, 2, randomBelow);
    expect(shares).toHaveLength(count);
    expect(shares.every((share) => share.gte('0.01'))).toBe(true);
    expect(String(shares.reduce((all, share) => all.plus(share)))).toBe(String(total));
  }
});

test('returns the first state that applies to a packet', () => {
  const facts = { isRefunded: true, isAllClaimed: true, isExpired: true };
  const states = [
    facts,
    { ...facts, isRefunded: false },
    { ...facts, isRefunded: false, isAllClaimed: false },
    { isRefunded: false, isAllClaimed: false, isExpired: false },
  ];
  expect(states.map(packetState)).toEqual(['refunded', 'allClaimed', 'expired', 'inProgress']);
});
