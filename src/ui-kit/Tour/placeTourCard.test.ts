import { expect, test } from 'vitest';
import { findTourSide, placeTourCard } from './placeTourCard';

const screen = { width: 390, height: 844 };

test.each([
  ['in the lower right corner', [340, 760, 50, 50], 'top'],
  ['at the top', [16, 60, 358, 44], 'bottom'],
  ['with equal room above and below', [0, 400, 390, 44], 'bottom'],
  [
    'with equal room to the left and right, but less above and below',
    [100, 10, 190, 824],
    'bottom',
  ],
] as const)('chooses the side of the card for a target %s', (_, [x, y, width, height], side) => {
  expect(findTourSide({ x, y, width, height }, screen)).toBe(side);
});

test('chooses the left or right side on a wide screen', () => {
  const wide = { width: 1200, height: 400 };
  expect(findTourSide({ x: 20, y: 100, width: 200, height: 200 }, wide)).toBe('right');
  expect(findTourSide({ x: 900, y: 100, width: 200, height: 200 }, wide)).toBe('left');
});

test.each([
  ['in line with the left edge of the target', 40, 60, { left: 40, width: 275 }],
  ['in line with the right edge of the target', 300, 60, { left: 85, width: 275 }],
  ['with a margin to the edge of the screen', 350, 40, { left: 100, width: 275 }],
  ['within the screen if the target is in the middle', 150, 80, { left: 100, width: 275 }],
])('places the card %s', (_, x, width, place) => {
  const target = { x, y: 700, width, height: 40 };
  const card = placeTourCard(target, screen, { side: 'top', width: 275, gap: 6 });
  expect(card).toEqual({ ...place, bottom: 150, maxHeight: 679 });
});

test('never makes a card wider than the screen', () => {
  const target = { x: 0, y: 0, width: 20, height: 20 };
  const small = { width: 320, height: 500 };
  const card = placeTourCard(target, small, { side: 'bottom', width: 532, gap: 8 });
  expect(card).toEqual({ left: 15, width: 290, top: 28, maxHeight: 457 });
});
