import { queryOptions, useQuery } from '@tanstack/react-query';
import { dataOrThrow, post } from '@/net/http';
import { currentSession, useIsSignedIn, useSession } from '@/session';
import { copyingQueryKey } from '../recordPages';
import { type LeaderProfile, readLeaderProfile } from './LeaderProfile';

/** `uid` is that of the requested user. It is added to responses that don't contain it. */
async function askProfile(
  uid: string,
  body: object,
  signal?: AbortSignal,
): Promise<LeaderProfile | null> {
  const request = { body, read: readLeaderProfile, ...(signal && { signal }) };
  const profile = dataOrThrow(await post('/follow/leader/get-by-uid', request), null);
  return profile && { ...profile, uid: profile.uid || uid };
}

/**
 * Returns the current profile of a lead trader, including whether the signed-in user follows them.
 */
export function fetchLeaderProfile(uid: string, signal?: AbortSignal) {
  const id = currentSession().user?.id;
  return askProfile(uid, { uid, ...(id && { followerOriginUid: id }) }, signal);
}

/** Null if the user isn't a lead trader, or no longer one. */
export const leaderProfileQuery = (uid: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'profile', uid],
    staleTime: 0,
    queryFn: ({ signal }) => fetchLeaderProfile(uid, signal),
  });

export const fetchOwnLeaderProfile = (signal?: AbortSignal) =>
  askProfile(currentSession().uid ?? '', {}, signal);

const A_WHILE_MS = 10_000;

/** Applications in review are polled, as they can be decided at any time. */
const isUnderReview = (own: LeaderProfile | null | undefined) =>
  own?.leaderApplyStatus === 0 || own?.updateApplyStatus === 0;

/** The signed-in user's own profile as a lead trader; null if they have never applied. */
export const ownLeaderProfileQuery = queryOptions<LeaderProfile | null>({
  queryKey: [copyingQueryKey, 'ownProfile'],
  staleTime: 0,
  refetchInterval: ({ state }) => isUnderReview(state.data) && A_WHILE_MS,
  queryFn: ({ signal }) => fetchOwnLeaderProfile(signal),
});

export const useOwnLeaderProfile = () =>
  useQuery({ ...ownLeaderProfileQuery, enabled: useIsSignedIn() });

/**
 * Returns whether a lead trader is the signed-in user; undefined if this isn't known yet. Also
 * compares the user's own profile, which may contain a different uid than their account.
 */
export function useIsOwnProfile(uid: string): boolean | undefined {
  const account = useSession((session) => session.uid);
  const own = useOwnLeaderProfile().data;
  if (!account) return false;
  if (uid === account || uid === own?.uid) return true;
  return own === undefined ? undefined : false;
}
