/*
 * Checks which links `externalUrlOf` accepts. It compares the parsed protocol, so capitals or a
 * leading space don't hide `javascript:`, and text without a protocol is no URL.
 */
import { expect, test } from 'vitest';
import { externalUrlOf } from './externalLink';

test.each([
  ['https://tembix.test/help?a=1', true],
  ['tg://resolve?domain=tembix', true],
  ['mailto:help@tembix.test', true],
  ['', false],
  ['tembix.test/help', false],
  ['javascript:alert(1)', false],
  [' JavaScript:alert(1)', false],
  ['data:text/html,<script>alert(1)</script>', false],
])('"%s" opens outside the app: %s', (text, isExternal) =>
  expect(externalUrlOf(text) !== null).toBe(isExternal),
);
