export { type LeaderFollower, leaderFollowers } from './followers';
export type { LeaderCard } from './LeaderCard';
export { type LeaderProfile, traderApplyStatus } from './LeaderProfile';
export {
  LEADER_SORTS,
  type LeaderSort,
  leaderList,
  PERIODS,
  type Period,
  type SortOrder,
} from './leaderList';
export {
  type LeaderPosition,
  leaderHistoryPositions,
  leaderPositions,
  positionId,
} from './leaderPositions';
export {
  askLeaderProfile,
  askOwnLeaderProfile,
  leaderProfile,
  ownLeaderProfile,
  useIsOwnLeader,
  useOwnLeaderProfile,
} from './leaderProfiles';
export {
  type LeaderStatistics,
  leaderStatistics,
  profitCurve,
  type TradePreference,
  tradePreference,
  yieldCurve,
} from './statistics';
