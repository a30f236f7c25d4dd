import { queryOptions, useQuery } from '@tanstack/react-query';
import { dataOrThrow, post } from '@/net/http';
import { currentSession, useIsSignedIn, useSession } from '@/session';
import { copyingKey } from '../recordPages';
import { type LeaderProfile, readLeaderProfile } from './LeaderProfile';

/** `uid` is of whom it is asked: the answer can leave that out. */
async function askProfile(
  uid: string,
  body: object,
  signal?: AbortSignal,
): Promise<LeaderProfile | null> {
  const request = { body, read: readLeaderProfile, ...(signal && { signal }) };
  const profile = dataOrThrow(await post('/follow/leader/get-by-uid', request), null);
  return profile && { ...profile, uid: profile.uid || uid };
}

/** As the signed-in user sees him, now. */
export function askLeaderProfile(uid: string, signal?: AbortSignal) {
  const id = currentSession().user?.id;
  return askProfile(uid, { uid, ...(id && { followerOriginUid: id }) }, signal);
}

/** Null for whoever leads no more, or never did. */
export const leaderProfile = (uid: string) =>
  queryOptions({
    queryKey: [copyingKey, 'profile', uid],
    staleTime: 0,
    queryFn: ({ signal }) => askLeaderProfile(uid, signal),
  });

export const askOwnLeaderProfile = (signal?: AbortSignal) =>
  askProfile(currentSession().uid ?? '', {}, signal);

const A_WHILE_MS = 10_000;

/** What is looked at is decided at any time. */
const isUnderReview = (own: LeaderProfile | null | undefined) =>
  own?.leaderApplyStatus === 0 || own?.updateApplyStatus === 0;

/** The signed-in user as a lead trader; null when he has never applied. */
export const ownLeaderProfile = queryOptions<LeaderProfile | null>({
  queryKey: [copyingKey, 'ownProfile'],
  staleTime: 0,
  refetchInterval: ({ state }) => isUnderReview(state.data) && A_WHILE_MS,
  queryFn: ({ signal }) => askOwnLeaderProfile(signal),
});

export const useOwnLeaderProfile = () =>
  useQuery({ ...ownLeaderProfile, enabled: useIsSignedIn() });

/**
 * Whether a lead trader is the user himself: by his account, or by his own profile, which may name another number.
 * Undefined while nobody knows.
 */
export function useIsOwnLeader(uid: string): boolean | undefined {
  const account = useSession((session) => session.uid);
  const own = useOwnLeaderProfile().data;
  if (!account) return false;
  if (uid === account || uid === own?.uid) return true;
  return own === undefined ? undefined : false;
}
