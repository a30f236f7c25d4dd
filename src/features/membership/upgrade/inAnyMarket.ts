import { type LevelMarket, levelNumber, type MembershipLevel } from '@/data/membership';

/** One for each level, as it is in spot where it is there. */
export function inAnyMarket({
  spot,
  futures,
}: Readonly<Record<LevelMarket, readonly MembershipLevel[]>>): readonly MembershipLevel[] {
  const others = futures.filter(({ levelId }) => !spot.some((one) => one.levelId === levelId));
  return [...spot, ...others].sort(
    (one, other) => levelNumber(one.levelId) - levelNumber(other.levelId),
  );
}
