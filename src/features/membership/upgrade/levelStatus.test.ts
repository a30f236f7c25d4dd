/*
 * Checks the status of levels, the level shown first, the progress towards a requirement, and the
 * texts for rates and amounts. The first two share one table, because both depend on the same pair
 * of current and next level.
 */
import { expect, test } from 'vitest';
import type { MembershipLevel } from '@/data/membership';
import { amountText, rateText } from '../feeTexts';
import { initialLevelIndex, levelStatusOf, requirementProgress } from './levelStatus';

/**
 * The cast is enough here because the tested functions read nothing but `levelId`.
 */
const levels = ['1', '2', '3', '4'].map((levelId) => ({ levelId }) as MembershipLevel);

// In the second case the user's level is unknown and counts as 1 for the index, so level 2 at
// index 1 comes first although all are locked. In the fourth, the next level 1 is below the user's
// 2 and is ignored; level 3 at index 2 is the lowest above.
test.each([
  [{ current: 2, next: 3 }, 'completed completed available locked', 2],
  [{ current: 0, next: 2 }, 'locked locked locked locked', 1],
  [{ current: 4, next: 0 }, 'completed completed completed completed', 3],
  [{ current: 2, next: 1 }, 'completed completed locked locked', 2],
  [{ current: 1, next: 4 }, 'completed locked locked available', 3],
])('for a user with the levels %j, levels 1 to 4 are %s', (position, statuses, initialIndex) => {
  expect(levels.map((level) => levelStatusOf(level, position)).join(' ')).toBe(statuses);
  expect(initialLevelIndex(levels, position)).toBe(initialIndex);
});

// The share is capped at 1, and a requirement of 0 gives 0 instead of a division by zero. The
// amounts count only for an available level.
test.each([
  ['available', '1500.5', '10000', 0.15005],
  ['available', '20000', '10000', 1],
  ['available', '5', '0', 0],
  ['available', null, '10000', 0],
  ['completed', '1', '10000', 1],
  ['locked', '20000', '10000', 0],
] as const)(
  'calculates the progress towards a level that is %s, with %s of %s',
  (status, achieved, required, share) => {
    expect(requirementProgress(status, achieved, required)).toBe(share);
  },
);

test('formats rates with all digits, and amounts with at most two decimals', () => {
  expect(['0.001', '0.0002', '0.00018', '0', null].map(rateText)).toEqual([
    '0.1%',
    '0.02%',
    '0.018%',
    '0%',
    '-',
  ]);
  // Decimals are cut and not rounded: 1500.509 would otherwise become 1,500.51.
  expect(['1500.509', '0.00', '1000000', null].map(amountText)).toEqual([
    '1,500.5',
    '0',
    '1,000,000',
    '--',
  ]);
});
