import { queryOptions } from '@tanstack/react-query';
import { optional } from '@/lib/read';
import { dataOrThrow, mayPass, post } from '@/net/http';
import { copyingKey } from '../recordPages';
import { type CopySettings, readCopySettings } from './CopySettings';
import { askCopyPositions } from './copyPositions';

/** Null for a lead trader whom the user doesn't copy. */
export async function askCopySettings(
  leaderUid: string,
  signal?: AbortSignal,
): Promise<CopySettings | null> {
  const request = {
    body: { leaderUid },
    read: optional(readCopySettings),
    ...(signal && { signal }),
  };
  return dataOrThrow(await post('/follow/follower/query-info', request), null);
}

/** For what has to work also where its positions can't be had. */
export const copySettings = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingKey, 'settings', leaderUid],
    staleTime: 0,
    queryFn: ({ signal }) => askCopySettings(leaderUid, signal),
  });

/**
 * The money and the positions of a copy, from one moment. Positions can be seen and closed also where
 * nothing is known of the money.
 */
export const copyDetails = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingKey, 'details', leaderUid],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const askSettings = () => askCopySettings(leaderUid, signal);
      const [settings, positions] = await Promise.all([
        askSettings()
          .catch((error) => (mayPass(error) ? askSettings() : null))
          .catch(() => null),
        askCopyPositions(leaderUid, signal),
      ]);
      return { settings, positions };
    },
  });
