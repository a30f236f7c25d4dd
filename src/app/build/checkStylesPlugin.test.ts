import { expect, test } from 'vitest';
import { findTailwindSyntax } from './checkStylesPlugin';

test.each([
  ['@theme static{--font-sans:Manrope}', '@theme static'],
  ['.row{@apply flex;}', '@apply flex'],
  ['.row{padding:--spacing(4)}', '--spacing(4)'],
  ['@media (width > 4px){:root{--theme:1;--spacing:4px}}', undefined],
])('checks %s for leftover Tailwind syntax', (styles, syntax) => {
  expect(findTailwindSyntax(styles)).toBe(syntax);
});
