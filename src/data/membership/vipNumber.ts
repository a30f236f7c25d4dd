interface LevelName {
  readonly levelId: string;
  readonly levelName: string;
}

/** The number in "VIP 3", which is level 4 of the exchange; null when neither tells. */
export function vipNumberOf({ levelId, levelName }: LevelName): number | null {
  const id = levelNumber(levelId);
  if (id) return id - 1;
  const [, number] = /^VIP\s*(\d+)$/i.exec(levelName.trim()) ?? [];
  return number === undefined ? null : Number(number);
}

/** "03" and 3 are one level; 0 is none. */
export const levelNumber = (id: string): number => (/^\s*\d+\s*$/.test(id) ? Number(id) : 0);
