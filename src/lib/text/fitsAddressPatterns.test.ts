import { expect, test } from 'vitest';
import { fitsAddressPatterns } from './fitsAddressPatterns';

const TRON = '^T[1-9A-HJ-NP-Za-km-z]{5}$';

test.each([
  ['a whole match', 'TAbcde', TRON, true],
  ['spaces around it', '  TAbcde\n', TRON, true],
  ['a part that matches', 'xTAbcde', 'T[A-Za-z]{5}', false],
  ['only the first of two ways that matches', 'ab', 'a|ab', true],
  ['one of a list', '0x12', JSON.stringify([TRON, '0x\\d+']), true],
  ['none of a list', 'bc1', JSON.stringify([TRON, '0x\\d+']), false],
  ['a space inside', 'TAb cde', null, false],
  ['an unseen sign inside', 'TAb\u200bcde', null, false],
  ['no pattern', 'anything', null, true],
  ['no usable pattern', 'anything', '["(", " "]', true],
  ['a broken pattern beside a good one', 'bc1', JSON.stringify(['(', TRON]), false],
])('%s', (_, address, patterns, fits) => {
  expect(fitsAddressPatterns(address, patterns)).toBe(fits);
});
