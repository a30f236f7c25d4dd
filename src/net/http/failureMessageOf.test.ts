/*
 * Runs each result through `failureMessageOf` twice, without and with a default, to show when the
 * default takes the place of the message.
 */
import { expect, test } from 'vitest';
import { failure } from './ApiResult';
import { failureMessageOf } from './failureMessageOf';

// Code -1 and the codes shown elsewhere return their empty message unchanged, so not even a
// default may appear.
test.each([
  ['a refusal', failure('9', 'Too late'), 'Too late', 'Too late'],
  ['a refusal without a reason', failure('9', ''), '未知错误', 'Nothing there'],
  ['a success without data', { ...failure('0', 'success'), succ: true }, '', 'Nothing there'],
  ['a cancelled request (none)', failure('-1', ''), '', ''],
  ['a leaked password (none, as a dialog reports it)', failure('10178', ''), '', ''],
  ['a blocked request (none, as a notice reports it)', failure('40336', ''), '', ''],
])('returns the message for %s', (_name, result, message, messageWithDefault) => {
  expect(failureMessageOf(result)).toBe(message);
  expect(failureMessageOf(result, 'Nothing there')).toBe(messageWithDefault);
});
