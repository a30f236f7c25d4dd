import { decimalOrZero, integerOrZero, keyInList, record, textOrEmpty } from '@/lib/read';
import { copyingList } from '../recordPages';

const readFields = record({
  /** Without one he can't be removed. */
  uid: textOrEmpty,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  /** What he has put in, and what it has brought him, in USDT. */
  cumulativeFollowPrincipal: decimalOrZero,
  cumulativeFollowProfit: decimalOrZero,
  followDays: integerOrZero,
});

/** Somebody who copies a lead trader. */
const readFollower = (sent: unknown, place: number) => {
  const follower = readFields(sent);
  return { ...follower, id: keyInList(follower.uid, place) };
};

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
  copyingList({ ...followersOf(uid), idOf: ({ id }) => id });
