import { expect, test } from 'vitest';
import { fitsAddressPatterns } from './fitsAddressPatterns';

const TRON = '^T[1-9A-HJ-NP-Za-km-z]{5}$';

test.each([
  ['accepts an address that matches the pattern', 'TAbcde', TRON, true],
  ['ignores spaces around an address', '  TAbcde\n', TRON, true],
  ['rejects an address if only a part of it matches', 'xTAbcde', 'T[A-Za-z]{5}', false],
  ['accepts an address that matches the second alternative of a pattern', 'ab', 'a|ab', true],
  [
    'accepts an address that matches one pattern of a list',
    '0x12',
    JSON.stringify([TRON, '0x\\d+']),
    true,
  ],
  [
    'rejects an address that matches no pattern of a list',
    'bc1',
    JSON.stringify([TRON, '0x\\d+']),
    false,
  ],
  ['rejects an address with a space inside', 'TAb cde', null, false],
  ['rejects an address with an invisible character inside', 'TAb\u200bcde', null, false],
  ['accepts every address without a pattern', 'anything', null, true],
  ['accepts every address if no pattern is valid', 'anything', '["(", " "]', true],
  ['ignores an invalid pattern beside a valid one', 'bc1', JSON.stringify(['(', TRON]), false],
])('%s', (_, address, patterns, fits) => {
  expect(fitsAddressPatterns(address, patterns)).toBe(fits);
});
