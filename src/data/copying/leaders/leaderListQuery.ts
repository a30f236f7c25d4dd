import { copyingListQuery, fetchMatchingRecord } from '../recordPages';
import { type LeaderCard, readLeaderCard } from './LeaderCard';

/** Periods for lists and statistics, in days. */
export const PERIODS = [7, 15, 30, 180] as const;
export type Period = (typeof PERIODS)[number];

export type SortOrder = 'ASC' | 'DESC';

/** The exchange's names for the criteria, in the order in which they are offered. */
export const LEADER_SORTS = [
  'YIELD_RATE',
  'WIN_RATE',
  'DRAWDOWN',
  'AUM',
  'FOLLOWER_COUNT',
] as const;
export type LeaderSort = (typeof LEADER_SORTS)[number];

interface LeaderListRequest {
  readonly sort: LeaderSort;
  /** "DESC" lists the best first. */
  readonly order: SortOrder;
  readonly period: Period;
}

const REVERSED = { ASC: 'DESC', DESC: 'ASC' } as const;

const leaderListSource = ({ sort, order, period }: LeaderListRequest) =>
  ({
    path: '/follow/leader/list',
    method: 'POST',
    params: {
      sortField: sort,
      // The best drawdown is the smallest one.
      sortOrder: sort === 'DRAWDOWN' ? REVERSED[order] : order,
      period,
    },
    read: readLeaderCard,
  }) as const;

/** Lead traders who can be copied. */
export const leaderListQuery = (request: LeaderListRequest) =>
  copyingListQuery({ ...leaderListSource(request), idOf: ({ uid }) => uid });

/** Returns the current list entry of one lead trader; null if they aren't in the list. */
export function fetchLeaderCard(
  leaderUid: string,
  signal?: AbortSignal,
): Promise<LeaderCard | null> {
  const all = leaderListSource({ sort: 'FOLLOWER_COUNT', order: 'DESC', period: 30 });
  return fetchMatchingRecord({ ...all, size: 100 }, ({ uid }) => uid === leaderUid, signal);
}
