import { get } from 'idb-keyval';
import { expect, test } from 'vitest';
import { answerOfUser, forgetAnswersOf, keepAnswer } from '.';

test('does not store a response after the account it belongs to was removed', async () => {
  const key = answerOfUser('home_quick_entries', '10000001');
  const isWritten = keepAnswer(key, ['Futures']);
  forgetAnswersOf('10000001');
  await isWritten;
  expect(await get(key)).toBeUndefined();
});
