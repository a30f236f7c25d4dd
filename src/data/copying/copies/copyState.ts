import { queryOptions, useQuery } from '@tanstack/react-query';
import { askLeaderCard } from '../leaders/leaderList';
import { askLeaderProfile, leaderProfile } from '../leaders/leaderProfiles';
import { copyingKey } from '../recordPages';
import { isCopied } from './copyRecords';

/** `ending`: the lead trader has removed the user, and the copy waits for its last open position. */
export type CopyState = 'none' | 'running' | 'ending';

/** Whom he has removed no longer follows him, though his copy is still among those that run. */
export const copyState = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingKey, 'state', leaderUid],
    staleTime: 0,
    queryFn: async ({ signal }): Promise<CopyState> => {
      const profile = await askLeaderProfile(leaderUid, signal);
      if (profile?.isFollowed) return 'running';
      if (!(await isCopied(leaderUid, signal))) return 'none';
      // Some profiles don't say it.
      const teller = profile?.isFollowed === null ? await askLeaderCard(leaderUid, signal) : null;
      return teller?.isFollowed ? 'running' : 'ending';
    },
  });

/**
 * How the user's copy of a lead trader stands. Until that is known, his profile can say that it runs, but
 * not that there is none: it may be ending.
 */
export function useCopyState(leaderUid: string): CopyState | undefined {
  const { data: state } = useQuery(copyState(leaderUid));
  const { data: profile } = useQuery(leaderProfile(leaderUid));
  return state ?? (profile?.isFollowed ? 'running' : undefined);
}
