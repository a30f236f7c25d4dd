import { expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import { Decimal } from '@/lib/decimal';
import { ALL, contractsOfPart, typedPart } from './Part';

const contract = { multiplier: '0.001' } as Contract;
const [held, grown, shrunk] = [7101, 9445, 5000].map((contracts) => new Decimal(contracts));

test.each([
  { name: 'a typed whole size', part: typedPart('7.101', new Decimal('7.101')), later: 7101 },
  { name: 'more than there is', part: typedPart('10', new Decimal('7.101')), later: 7101 },
  { name: 'a share', part: ALL, later: 9445 },
])('$name of a position that grows, and one that shrinks', ({ part, later }) => {
  const contractsOf = (most = held) => contractsOfPart(part, most ?? null, contract)?.toNumber();
  expect([contractsOf(), contractsOf(grown), contractsOf(shrunk)]).toEqual([7101, later, 5000]);
});
