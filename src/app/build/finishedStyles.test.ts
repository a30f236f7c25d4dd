import { expect, test } from 'vitest';
import { unfinishedIn } from './finishedStyles';

test.each([
  ['@theme static{--font-sans:Manrope}', '@theme static'],
  ['.row{@apply flex;}', '@apply flex'],
  ['.row{padding:--spacing(4)}', '--spacing(4)'],
  ['@media (width > 4px){:root{--theme:1;--spacing:4px}}', undefined],
])('no browser reads all of %s', (styles, left) => {
  expect(unfinishedIn(styles)).toBe(left);
});
