import { expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import { Decimal } from '@/lib/decimal';
import { contractsOfPart, type PositionPart, typedPart, WHOLE_POSITION } from './PositionPart';

const contract = { multiplier: '0.001' } as Contract;
const positionContracts = new Decimal(7101);

test.each<[string, PositionPart, number[]]>([
  ['the typed size of the position', typedPart('7.101', new Decimal('7.101')), [7101, 7101, 5000]],
  ['a larger size than the position', typedPart('10', new Decimal('7.101')), [7101, 7101, 5000]],
  ['the whole position', WHOLE_POSITION, [7101, 9445, 5000]],
  [
    'half of the position',
    { percent: 50, sizeWhenSelected: positionContracts },
    [3550, 3550, 2500],
  ],
])('converts %s to contracts, even after the position has grown or shrunk', (_, part, expected) => {
  const contractsOf = (size: number) =>
    contractsOfPart(part, new Decimal(size), contract)?.toNumber();
  expect([7101, 9445, 5000].map(contractsOf)).toEqual(expected);
});
