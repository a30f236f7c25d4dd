interface LevelName {
  readonly levelId: string;
  readonly levelName: string;
}

/**
 * Returns the number in "VIP 3", which the exchange calls level 4. Null if neither the ID nor the
 * name contains it.
 */
export function vipNumberOf({ levelId, levelName }: LevelName): number | null {
  const id = levelNumber(levelId);
  if (id) return id - 1;
  const [, number] = /^VIP\s*(\d+)$/i.exec(levelName.trim()) ?? [];
  return number === undefined ? null : Number(number);
}

/** Parses a level ID: 3 for "3" and "03". Returns 0 if the ID isn't a number. */
export const levelNumber = (id: string): number => (/^\s*\d+\s*$/.test(id) ? Number(id) : 0);
