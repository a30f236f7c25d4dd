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
 * Leaves out removed followers, whom the exchange lists until their last position is closed. They
 * can't follow the same lead trader again for a day, so a later entry is a new copy.
 */
export function useRemainingFollowers(leaderUid: string, followers: readonly LeaderFollower[]) {
  const removedAt = useStore(removals);
  const oneDayAgo = Date.now() - DAY;
  return followers.filter(({ uid }) => !((removedAt[keyOf(leaderUid, uid)] ?? 0) > oneDayAgo));
}
