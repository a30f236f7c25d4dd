/*
 * Checks `sortMembershipLevels` with one unordered list.
 */
import { expect, test } from 'vitest';
import { type MembershipLevel, sortMembershipLevels } from './levels';

test('sorts the levels, and removes duplicates and levels without a number', () => {
  // `levelName` holds the input index, so "22" shows that the first of two equal levels is kept.
  const levels = ['3', ' 1', '2', 'x', '2', '0'].map((levelId, index) => ({
    levelId,
    levelName: String(index),
  })) as MembershipLevel[];
  expect(sortMembershipLevels(levels).map(({ levelId, levelName }) => levelId + levelName)).toEqual(
    ['11', '22', '30'],
  );
});
