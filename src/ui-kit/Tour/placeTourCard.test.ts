import { expect, test } from 'vitest';
import { chooseTourSide, placeTourCard } from './placeTourCard';

const screen = { width: 390, height: 844 };

test.each([
  ['in the lower right corner', [340, 760, 50, 50], 'top'],
  ['at the top', [16, 60, 358, 44], 'bottom'],
  ['with equal room above and below', [0, 400, 390, 44], 'bottom'],
  ['with equal room at its sides, less above and below', [100, 10, 190, 824], 'bottom'],
] as const)('the card of a target %s', (_, [x, y, width, height], side) => {
  expect(chooseTourSide({ x, y, width, height }, screen)).toBe(side);
});

test('beside the target only where there is clearly more room', () => {
  const wide = { width: 1200, height: 400 };
  expect(chooseTourSide({ x: 20, y: 100, width: 200, height: 200 }, wide)).toBe('right');
  expect(chooseTourSide({ x: 900, y: 100, width: 200, height: 200 }, wide)).toBe('left');
});

test.each([
  ['in line with the left edge', 40, 60, { left: 40, width: 275 }],
  ['in line with the right edge', 300, 60, { left: 85, width: 275 }],
  ['clear of the edge of the screen', 350, 40, { left: 100, width: 275 }],
  ['on the screen, from the middle of it', 150, 80, { left: 100, width: 275 }],
])('the card stands %s', (_, x, width, place) => {
  const target = { x, y: 700, width, height: 40 };
  const card = placeTourCard(target, screen, { side: 'top', width: 275, gap: 6 });
  expect(card).toEqual({ ...place, bottom: 150, maxHeight: 679 });
});

test('a card is never wider than the screen', () => {
  const target = { x: 0, y: 0, width: 20, height: 20 };
  const small = { width: 320, height: 500 };
  const card = placeTourCard(target, small, { side: 'bottom', width: 532, gap: 8 });
  expect(card).toEqual({ left: 15, width: 290, top: 28, maxHeight: 457 });
});
