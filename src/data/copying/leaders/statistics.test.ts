import { expect, test } from 'vitest';
import { withBeginning } from './statistics';

const today = new Date('2025-03-01T05:00:00Z');
const day = (date: string, value = '5') => ({ date, value });

test.each([
  ['nothing yet', [], [day('2025-02-28', '0'), day('2025-03-01', '0')]],
  ['one day', [day('2025-01-01')], [day('2024-12-31', '0'), day('2025-01-01')]],
  ['more', [day('2025-01-01'), day('2025-01-02')], [day('2025-01-01'), day('2025-01-02')]],
])('a curve has a beginning: %s', (_, days, expected) => {
  expect(withBeginning(days, today)).toEqual(expected);
});
