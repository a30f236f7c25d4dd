import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { MarketType } from '@/data/markets';
import {
  anything,
  integer,
  lenientList,
  optional,
  orElse,
  type Reader,
  record,
  scalarText,
} from '@/lib/read';
import { dataOrThrow, post, type RequestError } from '@/net/http';
import { storedSetting } from '@/platform/storage';
import { useIsSignedIn } from '@/session';

/** Colour group of favourites, with the exchange's field names. */
export interface ColourGroup {
  /** Null for `DEFAULT_GROUPS`, which are used until the exchange has sent the user's groups. */
  readonly id: string | null;
  /** 1 to 5. */
  readonly colorType: number;
  /** Name that the user can change. May be empty. */
  readonly customName: string;
  readonly cssValue: string;
}

const YELLOW = '#FFCC00';

const defaultGroup = (colorType: number, customName: string, cssValue: string): ColourGroup => ({
  id: null,
  colorType,
  customName,
  cssValue,
});

export const DEFAULT_GROUPS: readonly ColourGroup[] = [
  defaultGroup(1, 'Yellow', YELLOW),
  defaultGroup(2, 'Orange', '#FF7B01'),
  defaultGroup(3, 'Purple', '#B43AFE'),
  defaultGroup(4, 'Green', '#73D107'),
  defaultGroup(5, 'Blue', '#00A8FF'),
];

const readFields = record({
  id: optional(scalarText),
  colorType: orElse(integer, 0),
  cssValue: optional(scalarText, ''),
});

/** The exchange spells the key `customName` with varying capitals. */
const readGroup: Reader<ColourGroup> = (value) => {
  const fields = readFields(value);
  const [, name] =
    Object.entries(value as object).find(([key]) => key.toLowerCase() === 'customname') ?? [];
  return { ...fields, customName: optional(scalarText, '')(name).trim() };
};

/** Skips group 0, which means "no group". */
export const readGroups: Reader<readonly ColourGroup[]> = (value) =>
  lenientList(readGroup)(value).filter(({ colorType }) => colorType !== 0);

/**
 * Returns the CSS colour of a group. The exchange puts the opacity first, as in "#80FF7B01", CSS
 * puts it last.
 */
export function colourOf(groups: readonly ColourGroup[], colorType: number): string {
  const { cssValue = '' } =
    groups.find((group) => group.colorType === colorType) ?? groups[0] ?? {};
  const digits = cssValue.replace('#', '');
  if (!/^([\da-f]{2})?[\da-f]{6}$/i.test(digits)) return YELLOW;
  return `#${digits.slice(-6)}${digits.slice(0, -6)}`;
}

const groupCache = (key: string) => storedSetting(key, readGroups, DEFAULT_GROUPS, { of: 'user' });

const SOURCES = {
  spot: { path: '/spot/api/optional', cache: groupCache('spot_color_type_config_cache') },
  future: { path: '/futures/api', cache: groupCache('futures_color_type_config_cache') },
};

const readResponse = record({ list: orElse(readGroups, []) });

/** The cached groups are used until the exchange responds, and also if it sends an empty list. */
const colourGroupsQuery = (market: MarketType) => {
  const { path, cache } = SOURCES[market];
  return queryOptions({
    queryKey: ['favourites', 'colourGroups', market],
    async queryFn() {
      const response = await post(`${path}/list_colorType`, { body: {}, read: readResponse });
      const { list } = dataOrThrow(response);
      if (list.length === 0) return cache.get();
      cache.set(list);
      return list;
    },
    staleTime: 10 * 60_000,
    initialData: () => cache.get(),
    initialDataUpdatedAt: 0,
  });
};

export const useColourGroups = (market: MarketType): readonly ColourGroup[] =>
  useQuery({ ...colourGroupsQuery(market), enabled: useIsSignedIn() }).data;

/** Returns the CSS colour of the stars in this group. */
export const useGroupColour = (market: MarketType, colorType: number): string =>
  colourOf(useColourGroups(market), colorType);

/** Renames a group: `rename.mutate({ colorType: 3, customName })`. */
export function useRenameColourGroup(market: MarketType) {
  const queryClient = useQueryClient();
  const { path, cache } = SOURCES[market];
  const { queryKey } = colourGroupsQuery(market);
  return useMutation<void, RequestError, Pick<ColourGroup, 'colorType' | 'customName'>>({
    async mutationFn({ colorType, customName }) {
      const groups = queryClient.getQueryData(queryKey) ?? cache.get();
      const id = groups.find((group) => group.colorType === colorType)?.id ?? null;
      const body = { colorType: String(colorType), customName, id };
      dataOrThrow(await post(`${path}/update_colorType`, { body, read: anything }), null);
    },
    onSuccess(_response, { colorType, customName }) {
      const groups = queryClient.getQueryData(queryKey) ?? cache.get();
      const renamed = groups.map((group) =>
        group.colorType === colorType ? { ...group, customName } : group,
      );
      queryClient.setQueryData(queryKey, renamed);
      cache.set(renamed);
    },
  });
}
