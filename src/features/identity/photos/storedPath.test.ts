import { expect, test } from 'vitest';
import { storedPath } from './storedPath';

test.each([
  ['https://files.example/x/a/b/c/d.jpg?until=1&at=/e/f', 'a/b/c/d.jpg'],
  ['a/b/c/d.jpg', 'a/b/c/d.jpg'],
  ['b/c/d.jpg', null],
  ['', null],
])('"%s" is stored as %s', (address, path) => {
  expect(storedPath(address)).toBe(path);
});
