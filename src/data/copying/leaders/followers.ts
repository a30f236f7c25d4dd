import { decimalOrNull, integerOrZero, record, textForm, textOrEmpty } from '@/lib/read';
import { copyingList } from '../recordPages';

/** Somebody who copies a lead trader. */
const readFollower = record({
  uid: textForm,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  /** What he has put in, and what it has brought him, in USDT. */
  cumulativeFollowPrincipal: decimalOrNull,
  cumulativeFollowProfit: decimalOrNull,
  followDays: integerOrZero,
});

export type LeaderFollower = ReturnType<typeof readFollower>;

export const FOLLOWERS = '/follow/leader/followers';

export const followersOf = (uid: string) =>
  ({
    path: FOLLOWERS,
    method: 'POST',
    params: { uid },
    size: 20,
    read: readFollower,
  }) as const;

export const leaderFollowers = (uid: string) =>
  copyingList({ ...followersOf(uid), idOf: (follower) => follower.uid });
