export { type LevelMarket, levelsQuery, type MembershipLevel } from './levels';
export { fetchNextLevel, type LevelProgress, levelProgressQuery } from './nextLevel';
export { type FeeLevel, feeLevelQuery, useFeeLevel, useSpotFeeRate } from './useFeeLevel';
export { levelNumber, vipNumberOf } from './vipNumber';

/** For `refetchQueries`: the user's level, and all levels there are. */
export const allFeeLevels = { queryKey: ['feeLevel'] };
