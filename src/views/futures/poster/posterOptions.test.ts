/*
 * Checks that reading and toggling options leaves a poster with at least one result, the return or
 * the amount.
 */
import { expect, test } from 'vitest';
import { isLastResultOption, readOptions, toggleOption } from './posterOptions';

// Unknown names are dropped, and spaces around names are ignored. `roi` is put in front only if
// neither result is stored.
test.each([
  ['', ['roi']],
  ['income, nick', ['income', 'nick']],
  ['nick,direction', ['roi', 'nick', 'direction']],
  ['password', ['roi']],
])('reads the stored options %o as %o', (stored, options) =>
  expect(readOptions(stored)).toEqual(options),
);

test('always keeps one figure, and lists the other options in the order in which they were chosen', () => {
  // Switching off the only result changes nothing.
  expect(toggleOption(['roi'], 'roi')).toEqual(['roi']);
  const both = toggleOption(toggleOption(['roi'], 'nick'), 'income');
  expect(both).toEqual(['roi', 'nick', 'income']);
  expect(isLastResultOption(both, 'roi')).toBe(false);
  expect(toggleOption(both, 'roi')).toEqual(['nick', 'income']);
  expect(isLastResultOption(['nick', 'income'], 'income')).toBe(true);
});
