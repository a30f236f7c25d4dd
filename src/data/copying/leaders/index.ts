export { type LeaderFollower, leaderFollowersQuery } from './followers';
export type { LeaderCard } from './LeaderCard';
export { type LeaderProfile, traderApplyStatus } from './LeaderProfile';
export {
  LEADER_SORTS,
  type LeaderSort,
  leaderListQuery,
  PERIODS,
  type Period,
  type SortOrder,
} from './leaderListQuery';
export {
  closedLeaderPositionsQuery,
  type LeaderPosition,
  leaderPositionsQuery,
  positionId,
} from './leaderPositionsQuery';
export {
  fetchLeaderProfile,
  fetchOwnLeaderProfile,
  leaderProfileQuery,
  ownLeaderProfileQuery,
  useIsOwnProfile,
  useOwnLeaderProfile,
} from './leaderProfiles';
export {
  type LeaderStatistics,
  leaderStatisticsQuery,
  profitCurveQuery,
  type TradePreference,
  tradePreferenceQuery,
  yieldCurveQuery,
} from './statistics';
