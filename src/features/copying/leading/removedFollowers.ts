import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { LeaderFollower } from '@/data/copying/leaders';
import { DAY } from '@/lib/dates';

/** Time of removal, by lead trader and follower. */
const removals = createStore<Readonly<Record<string, number>>>(() => ({}));

const keyOf = (leaderUid: string, followerUid: string) => `${leaderUid} ${followerUid}`;

export const rememberRemovedFollower = (leaderUid: string, followerUid: string) =>
  removals.setState({ [keyOf(leaderUid, followerUid)]: Date.now() });

/**
 * Returns the followers without those whom the lead trader has removed in the last 24 hours. Some
 * exchanges still list these until their last position is closed. After a day, they can follow the
 * lead trader again, so they are no longer left out.
 */
export function useRemainingFollowers(leaderUid: string, followers: readonly LeaderFollower[]) {
  const removedAt = useStore(removals);
  const oneDayAgo = Date.now() - DAY;
  return followers.filter(({ uid }) => (removedAt[keyOf(leaderUid, uid)] ?? 0) <= oneDayAgo);
}
