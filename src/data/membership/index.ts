export { type LevelMarket, levelsQuery, type MembershipLevel } from './levels';
export { fetchNextLevel, type LevelProgress, levelProgressQuery } from './nextLevel';
export { type FeeLevel, feeLevelQuery, useFeeLevel, useSpotFeeRate } from './useFeeLevel';
export { levelNumber, vipNumberOf } from './vipNumber';

/** Filter for `refetchQueries`: matches the user's level and the list of all levels. */
export const allFeeLevels = { queryKey: ['feeLevel'] };
