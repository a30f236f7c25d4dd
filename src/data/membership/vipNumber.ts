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

/** Returns the same number for "03" and "3", and 0 if there is none. */
export const levelNumber = (id: string): number => (/^\s*\d+\s*$/.test(id) ? Number(id) : 0);
