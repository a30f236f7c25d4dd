import { levelNumber, type MembershipLevel } from '@/data/membership';
import { divideDecimals, tryParseDecimal } from '@/lib/decimal';

/**
 * `available` is the level that the user can reach next. `locked` are all others that they haven't
 * reached.
 */
export type LevelStatus = 'completed' | 'available' | 'locked';

export interface LevelPosition {
  /** The user's level, or 0 if unknown. */
  readonly current: number;
  /** The level that the user can reach next, or 0 if there is none. */
  readonly next: number;
}

export function levelStatusOf(
  { levelId }: MembershipLevel,
  { current, next }: LevelPosition,
): LevelStatus {
  const level = levelNumber(levelId);
  if (level === 0 || current === 0) return 'locked';
  if (current >= level) return 'completed';
  return level === next ? 'available' : 'locked';
}

/**
 * Returns the index of the level to show first: the next one to reach, otherwise the lowest above
 * the user's, otherwise the highest.
 */
export function initialLevelIndex(
  levels: readonly MembershipLevel[],
  { current, next }: LevelPosition,
): number {
  const numbers = levels.map(({ levelId }) => levelNumber(levelId));
  const ownLevel = current || 1;
  const nextIndex = next > ownLevel ? numbers.indexOf(next) : -1;
  if (nextIndex >= 0) return nextIndex;
  const firstAbove = numbers.findIndex((number) => number > ownLevel);
  return firstAbove >= 0 ? firstAbove : Math.max(numbers.length - 1, 0);
}

/** Returns how much of a requirement the user has fulfilled, from 0 to 1. */
export function requirementProgress(
  status: LevelStatus,
  achieved: string | null,
  required: string | null,
): number {
  if (status !== 'available') return status === 'completed' ? 1 : 0;
  const [achievedAmount, requiredAmount] = [
    tryParseDecimal(achieved ?? ''),
    tryParseDecimal(required ?? ''),
  ];
  if (!achievedAmount || !requiredAmount?.gt(0) || !achievedAmount.gt(0)) return 0;
  return Math.min(1, divideDecimals(achievedAmount, requiredAmount).toNumber());
}
