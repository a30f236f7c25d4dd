import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { LeaderFollower } from '@/data/copying/leaders';
import { DAY } from '@/lib/dates';

/** When each was removed, by lead trader and follower. */
const removals = createStore<Readonly<Record<string, number>>>(() => ({}));

const keyOf = (leaderUid: string, followerUid: string) => `${leaderUid} ${followerUid}`;

export const noteRemoved = (leaderUid: string, followerUid: string) =>
  removals.setState({ [keyOf(leaderUid, followerUid)]: Date.now() });

/**
 * The exchange lists whom a lead trader has removed until his last position is closed. He can't come back within a
 * day: until then it isn't a new copy.
 */
export function useRemaining(leaderUid: string, followers: readonly LeaderFollower[]) {
  const removedAt = useStore(removals);
  const latest = Date.now() - DAY;
  return followers.filter(({ uid }) => !((removedAt[keyOf(leaderUid, uid)] ?? 0) > latest));
}
