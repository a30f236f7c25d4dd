import { expect, test } from 'vitest';
import { isLocked, readOptions, toggled } from './posterOptions';

test.each([
  ['', ['roi']],
  ['income, nick', ['income', 'nick']],
  ['nick,direction', ['roi', 'nick', 'direction']],
  ['password', ['roi']],
])('%o shows %o', (stored, options) => expect(readOptions(stored)).toEqual(options));

test('one figure always stays; the others come and go in the order of choosing', () => {
  expect(toggled(['roi'], 'roi')).toEqual(['roi']);
  const both = toggled(toggled(['roi'], 'nick'), 'income');
  expect(both).toEqual(['roi', 'nick', 'income']);
  expect(isLocked(both, 'roi')).toBe(false);
  expect(toggled(both, 'roi')).toEqual(['nick', 'income']);
  expect(isLocked(['nick', 'income'], 'income')).toBe(true);
});
