import { copyingList } from '../recordPages';
import { readLeaderCard } from './LeaderCard';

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

/** Those who can be copied. */
export const leaderList = ({ sort, order, period }: LeaderListRequest) =>
  copyingList({
    path: '/follow/leader/list',
    method: 'POST',
    params: {
      sortField: sort,
      // The best drawdown is the smallest one.
      sortOrder: sort === 'DRAWDOWN' ? REVERSED[order] : order,
      period,
    },
    read: readLeaderCard,
    idOf: ({ uid }) => uid,
  });
