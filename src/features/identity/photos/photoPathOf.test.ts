import { expect, test } from 'vitest';
import { photoPathOf } from './photoPathOf';

test.each([
  ['https://files.example/x/a/b/c/d.jpg?until=1&at=/e/f', 'a/b/c/d.jpg'],
  ['a/b/c/d.jpg', 'a/b/c/d.jpg'],
  ['b/c/d.jpg', null],
  ['', null],
])('finds the stored path of the photo "%s": %s', (url, path) => {
  expect(photoPathOf(url)).toBe(path);
});
