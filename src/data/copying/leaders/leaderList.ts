import { askFor, copyingList } from '../recordPages';
import { type LeaderCard, readLeaderCard } from './LeaderCard';

/** In days: what lists and statistics can be told for. */
export const PERIODS = [7, 15, 30, 180] as const;
export type Period = (typeof PERIODS)[number];

export type SortOrder = 'ASC' | 'DESC';

/** By the exchange's names, in the order in which they are offered. */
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
  /** "DESC" begins with the best. */
  readonly order: SortOrder;
  readonly period: Period;
}

const REVERSED = { ASC: 'DESC', DESC: 'ASC' } as const;

const leadersBy = ({ sort, order, period }: LeaderListRequest) =>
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

/** Those who can be copied. */
export const leaderList = (request: LeaderListRequest) =>
  copyingList({ ...leadersBy(request), idOf: ({ uid }) => uid });

/** One of them, as he stands there now. */
export function askLeaderCard(leaderUid: string, signal?: AbortSignal): Promise<LeaderCard | null> {
  const all = leadersBy({ sort: 'FOLLOWER_COUNT', order: 'DESC', period: 30 });
  return askFor({ ...all, size: 100 }, ({ uid }) => uid === leaderUid, signal);
}
