import { expect, test } from 'vitest';
import { failure } from './ApiResult';
import { reasonOf } from './reasonOf';

test.each([
  ['a refusal', failure('9', 'Too late'), 'Too late', 'Too late'],
  ['one without a reason', failure('9', ''), '未知错误', 'Nothing there'],
  ['a success without its data', { ...failure('0', 'success'), succ: true }, '', 'Nothing there'],
  ['a request that was cancelled', failure('-1', ''), '', ''],
  ['a password that is known to others, of which a page tells', failure('10178', ''), '', ''],
  ['a blocked request, of which a notice tells', failure('40336', ''), '', ''],
])('what is said of %s', (_name, answer, alone, withWords) => {
  expect(reasonOf(answer)).toBe(alone);
  expect(reasonOf(answer, 'Nothing there')).toBe(withWords);
});
