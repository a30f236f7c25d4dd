import { levelNumber, type MembershipLevel } from '@/data/membership';
import { divideDecimals, tryParseDecimal } from '@/lib/decimal';

/** Reached, the next one to reach, or further away. */
export type Standing = 'completed' | 'available' | 'locked';

export interface Place {
  /** The user's level; 0 when it isn't known. */
  readonly current: number;
  /** The level that they are on the way to; 0 for none. */
  readonly next: number;
}

export function standingOf({ levelId }: MembershipLevel, { current, next }: Place): Standing {
  const level = levelNumber(levelId);
  if (level === 0 || current === 0) return 'locked';
  if (current >= level) return 'completed';
  return level === next ? 'available' : 'locked';
}

/** The level that is shown first: the next one, else the lowest above the user's, else the highest. */
export function firstShown(levels: readonly MembershipLevel[], { current, next }: Place): number {
  const numbers = levels.map(({ levelId }) => levelNumber(levelId));
  const own = current || 1;
  const wanted = next > own ? numbers.indexOf(next) : -1;
  if (wanted >= 0) return wanted;
  const above = numbers.findIndex((number) => number > own);
  return above >= 0 ? above : Math.max(numbers.length - 1, 0);
}

/** How much of what a level asks for there is, from 0 to 1. */
export function shareReached(
  standing: Standing,
  own: string | null,
  wanted: string | null,
): number {
  if (standing !== 'available') return standing === 'completed' ? 1 : 0;
  const [have, need] = [tryParseDecimal(own ?? ''), tryParseDecimal(wanted ?? '')];
  if (!have || !need?.gt(0) || !have.gt(0)) return 0;
  return Math.min(1, divideDecimals(have, need).toNumber());
}
