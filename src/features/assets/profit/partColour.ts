const NAMED = 8;

/**
 * Returns the colour for one part of a chart, clearly different from its neighbours. From the ninth
 * part on, the golden angle keeps the colours apart.
 */
export const partColour = (place: number): string =>
  place < NAMED ? `var(--color-part-${place + 1})` : `hsl(${(place * 137.5) % 360} 76% 58%)`;
