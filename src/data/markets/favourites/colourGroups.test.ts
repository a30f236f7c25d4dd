/*
 * Checks how lenient the reading of colour groups is, and that unusable colours still end as a CSS
 * colour.
 */
import { expect, test } from 'vitest';
import { colourOf, DEFAULT_GROUPS, readGroups } from './colourGroups';

test('reads groups with differently spelled keys, and skips group 0', () => {
  expect(
    readGroups([
      { colorType: 2, CUSTOMNAME: ' Mine ', id: 7 },
      { colorType: 'x', customName: 'none' },
      { colorType: '3', cssValue: '#73D107' },
    ]),
  ).toEqual([
    { id: '7', colorType: 2, customName: 'Mine', cssValue: '' },
    { id: null, colorType: 3, customName: '', cssValue: '#73D107' },
  ]);
});

// In the third row the leading `80` is the opacity, which moves to the end. The last two rows
// aren't six or eight hex digits, so they give yellow.
test.each([
  ['#FF7B01', '#FF7B01'],
  ['FF7B01', '#FF7B01'],
  ['#80FF7B01', '#FF7B0180'],
  ['orange', '#FFCC00'],
  ['', '#FFCC00'],
])('converts the colour %s to the CSS colour %s', (cssValue, expected) => {
  expect(colourOf([{ id: null, colorType: 1, customName: '', cssValue }], 1)).toBe(expected);
});

test('uses the colour of the first group for an unknown group', () => {
  expect(colourOf(DEFAULT_GROUPS, 3)).toBe('#B43AFE');
  expect(colourOf(DEFAULT_GROUPS, 9)).toBe('#FFCC00');
});
