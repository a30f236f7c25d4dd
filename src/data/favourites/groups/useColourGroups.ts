/*
 * Loads the colour groups of a market, keeps a copy on the device and renames single groups.
 * Components read the query's cache, which begins with the stored copy and is replaced by the
 * exchange's answer. A rename goes to the exchange first, then into the cache and the stored copy,
 * so that both hold the same list.
 */
import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { MarketType } from '@/data/markets';
import { anything, orElse, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import { useIsSignedIn } from '@/session';
import { type ColourGroup, colourOf, FIRST_GROUPS, readGroups } from './ColourGroup';

const SOURCES = {
  spot: { path: '/spot/api/optional', storedKey: 'spot_color_type_config_cache' },
  future: { path: '/futures/api', storedKey: 'futures_color_type_config_cache' },
} as const;

const readAnswer = record({ list: orElse(readGroups, []) });

function rememberedGroups(market: MarketType): readonly ColourGroup[] {
  const groups = readStoredJson(SOURCES[market].storedKey, readGroups, []);
  // An empty list gives way to the five built-in groups, so the result has at least one group.
  return groups.length > 0 ? groups : FIRST_GROUPS;
}

/** Until the exchange has answered, and when it has no groups, those of the last time hold. */
const colourGroupsQuery = (market: MarketType) => {
  const { path, storedKey } = SOURCES[market];
  return queryOptions({
    queryKey: ['favourites', 'colourGroups', market],
    async queryFn() {
      const answer = await post(`${path}/list_colorType`, { body: {}, read: readAnswer });
      const { list } = dataOrThrow(answer);
      // An empty answer is not stored, so names remembered from earlier stay in place.
      if (list.length === 0) return rememberedGroups(market);
      writeStoredJson(storedKey, list);
      return list;
    },
    staleTime: 10 * 60_000,
    // Data is there from the first render, also while signed out, when the query is disabled. The
    // update time of 0 marks it as stale: without it, `staleTime` would hold back the first
    // request for ten minutes.
    initialData: () => rememberedGroups(market),
    initialDataUpdatedAt: 0,
  });
};

export const useColourGroups = (market: MarketType): readonly ColourGroup[] =>
  useQuery({ ...colourGroupsQuery(market), enabled: useIsSignedIn() }).data;

/** The colour of a star, as CSS writes it. */
export const useGroupColour = (market: MarketType, colorType: number): string =>
  colourOf(useColourGroups(market), colorType);

/** Gives a group another name: `rename.mutate({ colorType: 3, customName })`. */
export function useRenameColourGroup(market: MarketType) {
  const queryClient = useQueryClient();
  const { path, storedKey } = SOURCES[market];
  const { queryKey } = colourGroupsQuery(market);
  return useMutation({
    async mutationFn({ colorType, customName }: Pick<ColourGroup, 'colorType' | 'customName'>) {
      const groups = queryClient.getQueryData(queryKey) ?? rememberedGroups(market);
      // The built-in groups have no ID, so null is sent for them and `colorType` alone tells which
      // group is meant.
      const id = groups.find((group) => group.colorType === colorType)?.id ?? null;
      const body = { colorType: String(colorType), customName, id };
      dataOrThrow(await post(`${path}/update_colorType`, { body, read: anything }), null);
    },
    onSuccess(_answer, { colorType, customName }) {
      // The list is read again here, as a load may have replaced it while the request was under
      // way.
      const groups = queryClient.getQueryData(queryKey) ?? rememberedGroups(market);
      const renamed = groups.map((group) =>
        group.colorType === colorType ? { ...group, customName } : group,
      );
      queryClient.setQueryData(queryKey, renamed);
      writeStoredJson(storedKey, renamed);
    },
  });
}
