/*
 * Runs the four queries of the level page side by side and merges their states. The user's own
 * level is also returned separately, so it can be shown before the other three have loaded.
 */
import { type RefetchOptions, useQueries, useQueryClient } from '@tanstack/react-query';
import {
  feeLevelQuery,
  feeLevelQueryFilters,
  levelProgressQuery,
  levelsQuery,
} from '@/data/membership';
import { useIsSignedIn } from '@/session';

/** Returns all data of the level page. `upgrade` combines several queries for `LoadState`. */
export function useLevelPageData() {
  // Without a session, none of the queries starts by itself.
  const enabled = useIsSignedIn();
  const client = useQueryClient();
  const [own, spot, futures, progress] = useQueries({
    queries: [
      { ...feeLevelQuery, enabled },
      { ...levelsQuery('spot'), enabled },
      { ...levelsQuery('futures'), enabled },
      { ...levelProgressQuery, enabled },
    ],
  });
  // Stays falsy until all four queries have data, so `upgrade.data` is never partly filled.
  const isLoaded = own.data && spot.data && futures.data && progress.data;
  const refetch = (options?: RefetchOptions) =>
    client.refetchQueries(feeLevelQueryFilters, options);
  // If several queries fail, the error reported is the first in the order own, spot, futures,
  // progress. `guaranteedDays` is 1 until the spot levels provide it.
  return {
    own,
    guaranteedDays: spot.data?.guaranteedDays ?? 1,
    refetch,
    upgrade: {
      data: isLoaded && {
        ownLevelId: own.data.levelId,
        levelsByMarket: { spot: spot.data.levels, futures: futures.data.levels },
        progress: progress.data,
      },
      error: own.error ?? spot.error ?? futures.error ?? progress.error,
      refetch,
    },
  };
}
