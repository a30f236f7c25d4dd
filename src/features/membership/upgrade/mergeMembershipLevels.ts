import { type LevelMarket, levelNumber, type MembershipLevel } from '@/data/membership';

/**
 * Returns all levels that exist in at least one market, lowest first. If a level exists in both,
 * the one of the spot market is returned.
 */
export function mergeMembershipLevels({
  spot,
  futures,
}: Readonly<Record<LevelMarket, readonly MembershipLevel[]>>): readonly MembershipLevel[] {
  const others = futures.filter(({ levelId }) => !spot.some((level) => level.levelId === levelId));
  return [...spot, ...others].sort(
    (one, other) => levelNumber(one.levelId) - levelNumber(other.levelId),
  );
}
