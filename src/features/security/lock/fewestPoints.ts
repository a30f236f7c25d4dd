/** A shorter pattern is found by trying. */
export const FEWEST_POINTS = 4;
