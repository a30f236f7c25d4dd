import { expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import { Decimal } from '@/lib/decimal';
import { ALL, contractsOfPart, type Part, typedPart } from './Part';

const contract = { multiplier: '0.001' } as Contract;
const held = new Decimal(7101);

test.each<{ name: string; part: Part; expected: number[] }>([
  {
    name: 'a typed whole size',
    part: typedPart('7.101', new Decimal('7.101')),
    expected: [7101, 7101, 5000],
  },
  {
    name: 'more than there is',
    part: typedPart('10', new Decimal('7.101')),
    expected: [7101, 7101, 5000],
  },
  { name: 'all', part: ALL, expected: [7101, 9445, 5000] },
  { name: 'half', part: { ratio: 50, of: held }, expected: [3550, 3550, 2500] },
])('$name of a position that grows, and one that shrinks', ({ part, expected }) => {
  const contractsOf = (most: number) =>
    contractsOfPart(part, new Decimal(most), contract)?.toNumber();
  expect([7101, 9445, 5000].map(contractsOf)).toEqual(expected);
});
