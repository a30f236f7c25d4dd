import {
  type Fields,
  fieldsOf,
  firstIn,
  firstOf,
  idsOf,
  integerOf,
  listOf,
  textOf,
} from './looseValues';
import { platformOf, type QuickEntry, readQuickEntries } from './QuickEntry';

/** Every shortcut there is, and which ones stand on the home page before the user chooses. */
export interface EntryConfig {
  readonly entries: readonly QuickEntry[];
  readonly usualIds: readonly number[];
  /** In place of the usual ones, by platform. */
  readonly usualIdsOf: Readonly<Record<string, readonly number[]>>;
  readonly mostChosen: number;
}

export const MOST_CHOSEN = 7;

export const mostChosenOf = (said = 0): number =>
  said < 1 ? MOST_CHOSEN : Math.min(said, MOST_CHOSEN);

const names = (text: string) => text.split(' ');

const PARTS = names(
  'kingkong quickEntryConfig shortcutConfig functionAreaConfig diamondAreaConfig kingKongConfig kingkongConfig',
);
const FUNCTIONS = names('cmsAppDataList functionAreas functionAreaList');
const CATEGORIES = names(
  'quickEntryCategoryList shortcutCategoryList functionAreaCategoryList categoryList categories',
);
const ENTRIES = names(
  'quick_entries quickEntryCatalog quickEntryList quickEntries shortcutEntryList shortcutList appQuickEntryList cmsAppQuickEntryList functionEntryList',
);
const OF_CATEGORY = names(
  'quickEntryList shortcutList entryList functionAreaList items children list',
);
const USUAL_IDS = names(
  'entryIds defaultQuickEntryIds defaultShortcutIds defaultFunctionAreaIds defaultEntryIds selectedQuickEntryIds selectedIds',
);
const USUAL_ENTRIES = names(
  'defaultQuickEntryList defaultShortcutList defaultFunctionAreaList homeQuickEntryList diamondList kingKongList kingkongList',
);
const LIMIT_KEYS = names(
  'maxSlots quickEntryMaxCount shortcutMaxCount functionAreaMaxCount diamondAreaMaxCount kingKongMaxCount kingkongMaxCount maxCount limit',
);

/** Of those with one number the first counts; those without can't be mistaken for each other. */
export function eachOnce(entries: readonly QuickEntry[]): readonly QuickEntry[] {
  const seen = new Set<number>();
  return entries.filter(({ id }) => id < 0 || (!seen.has(id) && seen.add(id)));
}

function allEntries(sources: readonly Fields[]): readonly QuickEntry[] {
  const records = listOf(firstIn(sources, CATEGORIES)).map(fieldsOf);
  const categories = new Map(
    records
      .map(
        (category) => [textOf(firstOf(category, names('id categoryId code'))), category] as const,
      )
      .filter(([id]) => id),
  );
  return eachOnce([
    ...records.flatMap((category, categorySort) =>
      readQuickEntries(firstOf(category, OF_CATEGORY), { category, categorySort }),
    ),
    ...readQuickEntries(firstIn(sources, ENTRIES), { categories }),
    ...readQuickEntries(firstIn(sources, FUNCTIONS), { forGuests: true }),
  ]);
}

const BY_PLATFORM = names(
  'defaultQuickEntriesByPlatform defaultQuickEntryIdsByPlatform platformDefaultQuickEntries platformDefaults defaultByPlatform',
);
const LISTED = names('ids entryIds quickEntryIds list items entries');

const idsIn = (value: unknown) => idsOf(firstOf(fieldsOf(value), LISTED) ?? value);

const APART = {
  android: names(
    'androidDefaultQuickEntryIds defaultAndroidQuickEntryIds androidDefaultIds androidQuickEntryIds androidDefaultQuickEntryList androidHomeQuickEntryList',
  ),
  ios: names(
    'iosDefaultQuickEntryIds defaultIosQuickEntryIds iOSDefaultQuickEntryIds iosDefaultIds iosQuickEntryIds iosDefaultQuickEntryList iosHomeQuickEntryList',
  ),
};

type PlatformIds = readonly (readonly [platform: string, ids: readonly number[]])[];

const nestedIds = (value: unknown): PlatformIds =>
  Object.entries(fieldsOf(value)).map(([name, ids]) => {
    const word = name.replace(/default|quickentries|quickentryids|ids|list/gi, '');
    return [platformOf(word), idsIn(ids)];
  });

const idsApart = (fields: Fields): PlatformIds =>
  Object.entries(APART).flatMap(([platform, keys]) => {
    const key = keys.find((one) => one in fields);
    return key ? [[platform, idsIn(fields[key])]] : [];
  });

/** What comes later wins, and in one place what is said of one platform alone. */
function idsByPlatform(usual: unknown, sources: readonly Fields[]) {
  const said = sources.flatMap((fields) => [
    ...BY_PLATFORM.flatMap((name) => nestedIds(fields[name])),
    ...idsApart(fields),
  ]);
  return Object.fromEntries(
    [...nestedIds(usual), ...said].filter(([platform]) => platform in APART),
  );
}

/** Where the exchange may have put a setting of the home page: what comes first wins. */
function settingsIn(value: unknown): readonly Fields[] {
  const top = fieldsOf(value);
  return [...PARTS.map((name) => fieldsOf(top[name])), top];
}

const HEADER = names('header_symbol headerSymbol spotRecommendList');

/** The spot pairs that the exchange recommends, in its order. */
export const readRecommendedPairs = (value: unknown): readonly string[] =>
  listOf(firstIn(settingsIn(value), HEADER))
    .map((one) => textOf(fieldsOf(one).symbol).toUpperCase())
    .filter(Boolean);

/** The campaigns of the home page: they look like shortcuts. */
export const readBanners = (value: unknown): readonly QuickEntry[] =>
  readQuickEntries(firstIn(settingsIn(value), names('cmsAppAdvertList bannerList banners')));

/** It invites to Tembix in nobody's name. */
export const readCommonLink = (value: unknown): string =>
  textOf(firstIn(settingsIn(value), names('inviteUrl inviteURL')));

export function readEntryConfig(value: unknown): EntryConfig {
  const sources = settingsIn(value);
  const entries = allEntries(sources);
  const named = firstIn(sources, USUAL_IDS);
  const listed = firstIn(sources, USUAL_ENTRIES);
  const usualIdsOf = idsByPlatform(named, sources);
  const isSaid = named !== undefined || Object.keys(usualIdsOf).length > 0;
  const functions = readQuickEntries(firstIn(sources, FUNCTIONS));
  const marked = functions.length > 0 ? functions : entries.filter(({ isUsual }) => isUsual);
  return {
    entries,
    usualIds: isSaid ? idsOf(named) : idsOf(listed ?? marked),
    usualIdsOf,
    mostChosen: mostChosenOf(integerOf(firstIn(sources, LIMIT_KEYS))),
  };
}
