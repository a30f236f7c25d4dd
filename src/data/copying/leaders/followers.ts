import {
  decimalZeroIfMissing,
  integerZeroIfMissing,
  keyInList,
  record,
  textOrEmpty,
} from '@/lib/read';
import { copyingListQuery } from '../recordPages';

const readFields = record({
  /** Empty if the exchange sends none. Such a follower can't be removed. */
  uid: textOrEmpty,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  /** Amount that the follower has invested, and their profit, in USDT. */
  cumulativeFollowPrincipal: decimalZeroIfMissing,
  cumulativeFollowProfit: decimalZeroIfMissing,
  followDays: integerZeroIfMissing,
});

const readFollower = (value: unknown, placeInList: number) => {
  const follower = readFields(value);
  return { ...follower, id: keyInList(follower.uid, placeInList) };
};

export type LeaderFollower = ReturnType<typeof readFollower>;

export const FOLLOWERS_PATH = '/follow/leader/followers';

export const followersSource = (uid: string) =>
  ({
    path: FOLLOWERS_PATH,
    method: 'POST',
    params: { uid },
    size: 20,
    read: readFollower,
  }) as const;

export const leaderFollowersQuery = (uid: string) =>
  copyingListQuery({ ...followersSource(uid), idOf: ({ id }) => id });
