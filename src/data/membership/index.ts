export { type LevelMarket, levelsQuery, type MembershipLevel } from './levels';
export { fetchNextLevel, type LevelProgress, levelProgressQuery } from './nextLevel';
export { type FeeLevel, feeLevelQuery, useFeeLevel, useSpotFeeRate } from './useFeeLevel';
export { levelNumber, vipNumberOf } from './vipNumber';

/** Matches the user's level, their progress, and the lists of all levels. */
export const feeLevelQueryFilters = { queryKey: ['feeLevel'] };
