import { queryOptions } from '@tanstack/react-query';
import { optional } from '@/lib/read';
import { dataOrThrow, isTemporaryError, post } from '@/net/http';
import { copyingQueryKey } from '../recordPages';
import { type CopySettings, readCopySettings } from './CopySettings';
import { fetchCopyPositions } from './copyPositions';

/**
 * Returns null if the user has never copied this lead trader. After a copy has ended, the exchange
 * may still send its settings.
 */
export async function fetchCopySettings(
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

/** Loads only the settings, for components that must work even if the positions can't be loaded. */
export const copySettingsQuery = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'settings', leaderUid],
    staleTime: 0,
    queryFn: ({ signal }) => fetchCopySettings(leaderUid, signal),
  });

/**
 * Loads the settings and positions of a copy together, so that they match. If only the settings
 * can't be loaded, they are null: the user can still view and close the positions.
 */
export const copyDetailsQuery = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'details', leaderUid],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const fetchSettings = () => fetchCopySettings(leaderUid, signal);
      const [settings, positions] = await Promise.all([
        fetchSettings()
          .catch((error) => (isTemporaryError(error) ? fetchSettings() : null))
          .catch(() => null),
        fetchCopyPositions(leaderUid, signal),
      ]);
      return { settings, positions };
    },
  });
