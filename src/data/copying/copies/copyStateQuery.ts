import { queryOptions, useQuery } from '@tanstack/react-query';
import { fetchLeaderCard } from '../leaders/leaderListQuery';
import { fetchLeaderProfile, leaderProfileQuery } from '../leaders/leaderProfiles';
import { copyingQueryKey } from '../recordPages';
import { isCopyingLeader } from './copyRecords';

/**
 * `ending`: the lead trader has removed the user, and the copy ends with its last open position.
 */
export type CopyState = 'none' | 'running' | 'ending';

/**
 * A user whom the lead trader has removed no longer follows them, but their copy is still in the
 * list of running copies.
 */
export const copyStateQuery = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'state', leaderUid],
    staleTime: 0,
    queryFn: async ({ signal }): Promise<CopyState> => {
      const profile = await fetchLeaderProfile(leaderUid, signal);
      if (profile?.isFollowed) return 'running';
      if (!(await isCopyingLeader(leaderUid, signal))) return 'none';
      // Some profiles don't say whether the user follows the lead trader.
      const card = profile?.isFollowed === null ? await fetchLeaderCard(leaderUid, signal) : null;
      return card?.isFollowed ? 'running' : 'ending';
    },
  });

/**
 * Returns the state of the user's copy of a lead trader; undefined if it isn't known yet. While it
 * is loading, the profile can only show that the copy is running: if the user doesn't follow the
 * lead trader, there may be no copy, or one that is ending.
 */
export function useCopyState(leaderUid: string): CopyState | undefined {
  const { data: state } = useQuery(copyStateQuery(leaderUid));
  const { data: profile } = useQuery(leaderProfileQuery(leaderUid));
  return state ?? (profile?.isFollowed ? 'running' : undefined);
}
