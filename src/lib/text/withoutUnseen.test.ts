import { expect, test } from 'vitest';
import { trimUnseen } from './withoutUnseen';

test.each([
  ['\u200c10\u200c4\u200c567\u200c ', '104567'],
  ['می\u200cخواهم', 'می\u200cخواهم'],
])('a memo has no unseen signs but those that join its words: %j', (typed, memo) => {
  expect(trimUnseen(typed)).toBe(memo);
});
