import { queryOptions, useQuery } from '@tanstack/react-query';
import { dataOrThrow, post } from '@/net/http';
import { currentSession, useIsSignedIn, useSession } from '@/session';
import { copyingQueryKey } from '../recordPages';
import { type LeaderProfile, readLeaderProfile } from './LeaderProfile';

/** `uid` is that of the requested user. It is added to responses that don't contain it. */
async function fetchProfile(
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
  return fetchProfile(uid, { uid, ...(id && { followerOriginUid: id }) }, signal);
}

/** Null if the user has never been a lead trader. The `status` of a former one isn't 1. */
export const leaderProfileQuery = (uid: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'profile', uid],
    staleTime: 0,
    queryFn: ({ signal }) => fetchLeaderProfile(uid, signal),
  });

export const fetchOwnLeaderProfile = (signal?: AbortSignal) =>
  fetchProfile(currentSession().uid ?? '', {}, signal);

const REVIEW_POLL_MS = 10_000;

/** Applications in review are polled, as they can be decided at any time. */
const isUnderReview = (profile: LeaderProfile | null | undefined) =>
  profile?.leaderApplyStatus === 0 || profile?.updateApplyStatus === 0;

/** The signed-in user's own profile as a lead trader; null if they have never applied. */
export const ownLeaderProfileQuery = queryOptions<LeaderProfile | null>({
  queryKey: [copyingQueryKey, 'ownProfile'],
  staleTime: 0,
  refetchInterval: ({ state }) => isUnderReview(state.data) && REVIEW_POLL_MS,
  queryFn: ({ signal }) => fetchOwnLeaderProfile(signal),
});

export const useOwnLeaderProfile = () =>
  useQuery({ ...ownLeaderProfileQuery, enabled: useIsSignedIn() });

/**
 * Returns whether a lead trader is the signed-in user; undefined if this isn't known yet. Also
 * compares the user's own profile, which may contain a different uid than their account.
 */
export function useIsOwnProfile(uid: string): boolean | undefined {
  const accountUid = useSession((session) => session.uid);
  const profile = useOwnLeaderProfile().data;
  if (!accountUid) return false;
  if (uid === accountUid || uid === profile?.uid) return true;
  return profile === undefined ? undefined : false;
}
