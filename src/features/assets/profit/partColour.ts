const THEME_COLOURS = 8;

/**
 * Returns the colour for one part of a chart, clearly different from its neighbours. From the ninth
 * part on, the golden angle keeps the colours apart.
 */
export const partColour = (index: number): string =>
  index < THEME_COLOURS
    ? `var(--color-part-${index + 1})`
    : `hsl(${(index * 137.5) % 360} 76% 58%)`;
