import { expect, test } from 'vitest';
import { inOrder, type MembershipLevel } from './levels';

test('levels stand in their order, each once, without those that have no number', () => {
  const sent = ['3', ' 1', '2', 'x', '2', '0'].map((levelId, index) => ({
    levelId,
    levelName: String(index),
  })) as MembershipLevel[];
  expect(inOrder(sent).map(({ levelId, levelName }) => levelId + levelName)).toEqual([
    '11',
    '22',
    '30',
  ]);
});
