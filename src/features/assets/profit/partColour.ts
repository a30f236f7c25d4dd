const NAMED = 8;

/** The parts of a whole, each told from its neighbours: the golden angle keeps later ones apart. */
export const partColour = (place: number): string =>
  place < NAMED ? `var(--color-part-${place + 1})` : `hsl(${(place * 137.5) % 360} 76% 58%)`;
