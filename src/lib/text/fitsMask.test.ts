import { expect, test } from 'vitest';
import { fitsMask } from './fitsMask';

test.each([
  ['13812340000', '138****0000', true],
  ['13812340001', '138****0000', false],
  ['ann@tembix.test', 'an***@tembix.test', true],
  ['Ann@Tembix.test', 'an***@tembix.test', true],
  ['ann@tembix.test', 'ann@tembixxtest', false],
  ['10000002', '10000002', true],
  ['1', '', false],
])('checks whether %s fits the mask "%s": %s', (text, masked, fits) => {
  expect(fitsMask(text, masked)).toBe(fits);
});
