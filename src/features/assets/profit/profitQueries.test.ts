import { expect, test } from 'vitest';
import { untilItsEnd } from './profitQueries';

test.each([
  ['in its last hour', '2026-12-31T23:00:00Z', 0],
  ['after its end', '2027-01-01T00:00:00Z', Number.POSITIVE_INFINITY],
])('a month that was loaded %s is asked for again, or never', (_, loaded, staleTime) => {
  const state = { dataUpdatedAt: Date.parse(loaded) };
  expect(untilItsEnd('2026-12')({ state })).toBe(staleTime);
});
