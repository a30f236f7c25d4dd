/*
 * Checks that writes move existing keys to the end, including those that the `Map` constructor
 * makes through the overridden `set`.
 */
import { expect, test } from 'vitest';
import { RecencyOrderedMap } from './RecencyOrderedMap';

test('moves a key to the end when it is set again, even within the initial entries', () => {
  const map = new RecencyOrderedMap([
    ['A', 1],
    ['B', 2],
    ['A', 3],
  ]);
  expect([...map]).toEqual([
    ['B', 2],
    ['A', 3],
  ]);
  map.set('C', 4).set('B', 2);
  expect([...map.keys()]).toEqual(['A', 'C', 'B']);
});
