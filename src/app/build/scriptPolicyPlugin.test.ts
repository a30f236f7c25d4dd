import { expect, test } from 'vitest';
import { insertScriptPolicy } from './scriptPolicyPlugin';

test("allows the page's own scripts by their hashes, and all scripts of the given hosts", () => {
  const page = '<html><head><script>start()</script><script src="/a.js"></script></head></html>';
  const [, policy] =
    /^<html><head>.*<meta http-equiv[^>]*content="([^"]*)"/.exec(
      insertScriptPolicy(page, ['b.test']),
    ) ?? [];
  expect(policy).toBe(
    "script-src 'self' 'wasm-unsafe-eval' 'sha256-DIm7WJS6ZKDYe5qFLPy+h4JFI9Bol5QmYC57mt3Fb00=' b.test",
  );
});

test('hashes scripts with Windows line ends as browsers do', () => {
  const page = (end: string) => `<head><script>start();${end}</script></head>`;
  const sourcesOf = (html: string) => /content="([^"]*)"/.exec(insertScriptPolicy(html, []))?.[1];
  expect(sourcesOf(page('\r\n'))).toBe(sourcesOf(page('\n')));
});
