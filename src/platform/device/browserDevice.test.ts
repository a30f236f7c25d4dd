/*
 * Checks the system and version that `systemOfUserAgent` finds. The Android string also contains
 * "Linux", so its row passes only while Android's pattern is tried first.
 */
import { expect, test } from 'vitest';
import { systemOfUserAgent } from './browserDevice';

test.each([
  ['Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/126.0', 'Android 14'],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15', 'iOS 17.5'],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) Version/17.5 Safari/605.1.15', 'macOS 10.15.7'],
  ['Mozilla/5.0 (X11; Linux x86_64) Chrome/126.0', 'Linux'],
  ['curl/8', 'Unknown Platform'],
])('recognises "%s" as %s', (userAgent, system) =>
  expect(systemOfUserAgent(userAgent)).toBe(system),
);
