import { expect, test } from 'vitest';
import { cleanMemo } from './removeInvisible';

test.each([
  ['\u200c10\u200c4\u200c567\u200c ', '104567'],
  ['می\u200cخواهم', 'می\u200cخواهم'],
])('removes invisible characters from a memo, except for those inside words: %j', (typed, memo) => {
  expect(cleanMemo(typed)).toBe(memo);
});
