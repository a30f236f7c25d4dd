/** Hashes texts and integers to a 32-bit number, as a seed for `randomFrom`. */
export function seedOf(...parts: readonly (string | number)[]): number {
  let hash = 0x811c9dc5;
  const mix = (value: number) => {
    hash = Math.imul(hash ^ value, 0x01000193);
    hash ^= hash >>> 15;
  };
  for (const part of parts) {
    if (typeof part === 'number') mix(part | 0);
    else for (let at = 0; at < part.length; at++) mix(part.charCodeAt(at));
    mix(0x2c);
  }
  hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return (hash ^ (hash >>> 16)) >>> 0;
}

export type Random = () => number;

/**
 * Returns a generator of evenly distributed numbers from 0 to 1 (exclusive). The same seed gives
 * the same numbers.
 */
export function randomFrom(seed: number): Random {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

/** Returns a roughly normally distributed number, with mean 0 and standard deviation 1. */
export const randomNormal = (random: Random) =>
  (random() + random() + random() + random() - 2) * Math.sqrt(3);
