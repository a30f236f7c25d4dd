export interface Size {
  readonly width: number;
  readonly height: number;
}

export interface Box extends Size {
  readonly x: number;
  readonly y: number;
}

export type TourSide = 'top' | 'bottom' | 'left' | 'right';

/**
 * Returns the side of the target with the most space for the card. For left and right, 80 % of the
 * space above or below is enough.
 */
export function findTourSide(target: Box, screen: Size): TourSide {
  const left = target.x;
  const right = screen.width - target.x - target.width;
  const above = target.y;
  const below = screen.height - target.y - target.height;
  const minSideSpace = 0.8 * Math.max(above, below);
  if (right > minSideSpace && right > left) return 'right';
  if (left > minSideSpace && left > right) return 'left';
  return above > below ? 'top' : 'bottom';
}

interface CardOptions {
  readonly side: TourSide;
  readonly width: number;
  /** Distance between the card and its target, in pixels. */
  readonly gap: number;
}

/** Minimum distance from the edges of the screen, in pixels. */
const MARGIN = 15;

const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(value, max));

function leftEdge(target: Box, screen: Size, { side, width, gap }: CardOptions) {
  const end = target.x + target.width;
  if (side === 'right') return end + gap;
  if (side === 'left') return target.x - gap - width;
  // Aligns the card with the target's left or right edge, whichever is closer to the edge of the
  // screen.
  return target.x > screen.width - end ? end - width : target.x;
}

/**
 * Returns the position and the size of the card as styles. The card always stays within the screen.
 */
export function placeTourCard(target: Box, screen: Size, options: CardOptions) {
  const { side, gap } = options;
  const width = Math.min(options.width, screen.width - 2 * MARGIN);
  const edge = leftEdge(target, screen, { ...options, width });
  const left = clamp(edge, MARGIN, screen.width - MARGIN - width);
  if (side === 'top') {
    const bottom = screen.height - target.y + gap;
    return { left, width, bottom, maxHeight: screen.height - bottom - MARGIN };
  }
  const top = side === 'bottom' ? target.y + target.height + gap : target.y;
  return { left, width, top, maxHeight: screen.height - top - MARGIN };
}
