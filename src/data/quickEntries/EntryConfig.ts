import {
  type Fields,
  fieldsOf,
  firstSetField,
  firstSetFieldIn,
  idsOf,
  integerOf,
  listOf,
  textOf,
} from './looseValues';
import { platformOf, type QuickEntry, readQuickEntries } from './QuickEntry';

/** All shortcuts that the exchange offers, and those on the home page by default. */
export interface EntryConfig {
  readonly entries: readonly QuickEntry[];
  readonly usualIds: readonly number[];
  /** Default shortcuts by platform (`android`, `ios`). They replace `usualIds` there. */
  readonly usualIdsOf: Readonly<Record<string, readonly number[]>>;
  readonly maxEntries: number;
}

export const MAX_HOME_ENTRIES = 7;

export const clampMaxEntries = (said = 0): number =>
  said < 1 ? MAX_HOME_ENTRIES : Math.min(said, MAX_HOME_ENTRIES);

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

/** Removes entries whose id has occurred before. Entries without an id (-1) all stay. */
export function removeDuplicateEntries(entries: readonly QuickEntry[]): readonly QuickEntry[] {
  const seen = new Set<number>();
  return entries.filter(({ id }) => id < 0 || (!seen.has(id) && seen.add(id)));
}

function allEntries(sources: readonly Fields[]): readonly QuickEntry[] {
  const records = listOf(firstSetFieldIn(sources, CATEGORIES)).map(fieldsOf);
  const categories = new Map(
    records
      .map(
        (category) =>
          [textOf(firstSetField(category, names('id categoryId code'))), category] as const,
      )
      .filter(([id]) => id),
  );
  return removeDuplicateEntries([
    ...records.flatMap((category, categorySort) =>
      readQuickEntries(firstSetField(category, OF_CATEGORY), { category, categorySort }),
    ),
    ...readQuickEntries(firstSetFieldIn(sources, ENTRIES), { categories }),
    ...readQuickEntries(firstSetFieldIn(sources, FUNCTIONS), { forGuests: true }),
  ]);
}

const BY_PLATFORM = names(
  'defaultQuickEntriesByPlatform defaultQuickEntryIdsByPlatform platformDefaultQuickEntries platformDefaults defaultByPlatform',
);
const LISTED = names('ids entryIds quickEntryIds list items entries');

const idsIn = (value: unknown) => idsOf(firstSetField(fieldsOf(value), LISTED) ?? value);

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

/**
 * Later sources override earlier ones. Within a source, the keys for a single platform (`APART`)
 * override the combined ones (`BY_PLATFORM`).
 */
function idsByPlatform(usual: unknown, sources: readonly Fields[]) {
  const said = sources.flatMap((fields) => [
    ...BY_PLATFORM.flatMap((name) => nestedIds(fields[name])),
    ...idsApart(fields),
  ]);
  return Object.fromEntries(
    [...nestedIds(usual), ...said].filter(([platform]) => platform in APART),
  );
}

/**
 * Returns the objects that may contain a home page setting, in the order in which `firstSetFieldIn`
 * searches them.
 */
function settingsIn(value: unknown): readonly Fields[] {
  const top = fieldsOf(value);
  return [...PARTS.map((name) => fieldsOf(top[name])), top];
}

const HEADER = names('header_symbol headerSymbol spotRecommendList');

/** Returns the spot pairs that the exchange recommends, in its order. */
export const readRecommendedPairs = (value: unknown): readonly string[] =>
  listOf(firstSetFieldIn(settingsIn(value), HEADER))
    .map((one) => textOf(fieldsOf(one).symbol).toUpperCase())
    .filter(Boolean);

/** Reads the campaign banners of the home page, which have the same format as shortcuts. */
export const readBanners = (value: unknown): readonly QuickEntry[] =>
  readQuickEntries(
    firstSetFieldIn(settingsIn(value), names('cmsAppAdvertList bannerList banners')),
  );

/** Returns the general invitation link, which names no inviting user. */
export const readInvitationLink = (value: unknown): string =>
  textOf(firstSetFieldIn(settingsIn(value), names('inviteUrl inviteURL')));

export function readEntryConfig(value: unknown): EntryConfig {
  const sources = settingsIn(value);
  const entries = allEntries(sources);
  const named = firstSetFieldIn(sources, USUAL_IDS);
  const listed = firstSetFieldIn(sources, USUAL_ENTRIES);
  const usualIdsOf = idsByPlatform(named, sources);
  const isSaid = named !== undefined || Object.keys(usualIdsOf).length > 0;
  const functions = readQuickEntries(firstSetFieldIn(sources, FUNCTIONS));
  const marked = functions.length > 0 ? functions : entries.filter(({ isUsual }) => isUsual);
  return {
    entries,
    usualIds: isSaid ? idsOf(named) : idsOf(listed ?? marked),
    usualIdsOf,
    maxEntries: clampMaxEntries(integerOf(firstSetFieldIn(sources, LIMIT_KEYS))),
  };
}
