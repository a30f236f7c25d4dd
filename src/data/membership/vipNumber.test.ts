/*
 * Checks when `vipNumberOf` uses the ID and when the name.
 */
import { expect, test } from 'vitest';
import { vipNumberOf } from './vipNumber';

// " 08 " gives 8 - 1 = 7 despite "VIP 1"; "0" falls through to the name.
test.each([
  ['1', '', 0],
  [' 08 ', 'VIP 1', 7],
  ['0', 'vip 3', 3],
  ['', 'VIP5', 5],
  ['gold', 'Gold', null],
  ['-1', '', null],
])('converts level "%s" with the name "%s" to VIP %s', (levelId, levelName, number) => {
  expect(vipNumberOf({ levelId, levelName })).toBe(number);
});
