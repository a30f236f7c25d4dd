import { expect, test } from 'vitest';
import { withPolicy } from './scriptPolicy';

test('a page lets its own scripts run, by their hashes, and those of the hosts that it names', () => {
  const page = '<html><head><script>start()</script><script src="/a.js"></script></head></html>';
  const [, policy] =
    /^<html><head>.*<meta http-equiv[^>]*content="([^"]*)"/.exec(withPolicy(page, ['b.test'])) ??
    [];
  expect(policy).toBe(
    "script-src 'self' 'wasm-unsafe-eval' 'sha256-DIm7WJS6ZKDYe5qFLPy+h4JFI9Bol5QmYC57mt3Fb00=' b.test",
  );
});

test('a line that ends as on Windows has the hash of what browsers make of it', () => {
  const page = (end: string) => `<head><script>start();${end}</script></head>`;
  const sourcesOf = (html: string) => /content="([^"]*)"/.exec(withPolicy(html, []))?.[1];
  expect(sourcesOf(page('\r\n'))).toBe(sourcesOf(page('\n')));
});
