/** Minimum number of points in a pattern. Shorter ones are easy to guess. */
export const MIN_PATTERN_POINTS = 4;
