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
  readonly defaultIds: readonly number[];
  /** Default shortcuts by platform (`android`, `ios`). They replace `defaultIds` there. */
  readonly platformDefaultIds: Readonly<Record<string, readonly number[]>>;
  readonly maxEntries: number;
}

export const MAX_HOME_ENTRIES = 7;

export const clampMaxEntries = (configured = 0): number =>
  configured < 1 ? MAX_HOME_ENTRIES : Math.min(configured, MAX_HOME_ENTRIES);

const names = (text: string) => text.split(' ');

// Names of the fields that can contain the same setting. The first field that is set counts.
const SECTION_KEYS = names(
  'kingkong quickEntryConfig shortcutConfig functionAreaConfig diamondAreaConfig kingKongConfig kingkongConfig',
);
const FUNCTION_AREA_KEYS = names('cmsAppDataList functionAreas functionAreaList');
const CATEGORY_KEYS = names(
  'quickEntryCategoryList shortcutCategoryList functionAreaCategoryList categoryList categories',
);
const ENTRY_KEYS = names(
  'quick_entries quickEntryCatalog quickEntryList quickEntries shortcutEntryList shortcutList appQuickEntryList cmsAppQuickEntryList functionEntryList',
);
const CATEGORY_ENTRY_KEYS = names(
  'quickEntryList shortcutList entryList functionAreaList items children list',
);
const DEFAULT_ID_KEYS = names(
  'entryIds defaultQuickEntryIds defaultShortcutIds defaultFunctionAreaIds defaultEntryIds selectedQuickEntryIds selectedIds',
);
const DEFAULT_ENTRY_KEYS = names(
  'defaultQuickEntryList defaultShortcutList defaultFunctionAreaList homeQuickEntryList diamondList kingKongList kingkongList',
);
const LIMIT_KEYS = names(
  'maxSlots quickEntryMaxCount shortcutMaxCount functionAreaMaxCount diamondAreaMaxCount kingKongMaxCount kingkongMaxCount maxCount limit',
);

/** Removes entries whose ID has occurred before. Entries without an ID (-1) all stay. */
export function removeDuplicateEntries(entries: readonly QuickEntry[]): readonly QuickEntry[] {
  const seen = new Set<number>();
  return entries.filter(({ id }) => id < 0 || (!seen.has(id) && seen.add(id)));
}

function readAllEntries(sources: readonly Fields[]): readonly QuickEntry[] {
  const records = listOf(firstSetFieldIn(sources, CATEGORY_KEYS)).map(fieldsOf);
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
      readQuickEntries(firstSetField(category, CATEGORY_ENTRY_KEYS), { category, categorySort }),
    ),
    ...readQuickEntries(firstSetFieldIn(sources, ENTRY_KEYS), { categories }),
    ...readQuickEntries(firstSetFieldIn(sources, FUNCTION_AREA_KEYS), { forGuests: true }),
  ]);
}

const ALL_PLATFORMS_KEYS = names(
  'defaultQuickEntriesByPlatform defaultQuickEntryIdsByPlatform platformDefaultQuickEntries platformDefaults defaultByPlatform',
);
const ID_LIST_KEYS = names('ids entryIds quickEntryIds list items entries');

const idsIn = (value: unknown) => idsOf(firstSetField(fieldsOf(value), ID_LIST_KEYS) ?? value);

const SINGLE_PLATFORM_KEYS = {
  android: names(
    'androidDefaultQuickEntryIds defaultAndroidQuickEntryIds androidDefaultIds androidQuickEntryIds androidDefaultQuickEntryList androidHomeQuickEntryList',
  ),
  ios: names(
    'iosDefaultQuickEntryIds defaultIosQuickEntryIds iOSDefaultQuickEntryIds iosDefaultIds iosQuickEntryIds iosDefaultQuickEntryList iosHomeQuickEntryList',
  ),
};

type PlatformIds = readonly (readonly [platform: string, ids: readonly number[]])[];

const idsOfAllPlatforms = (value: unknown): PlatformIds =>
  Object.entries(fieldsOf(value)).map(([name, ids]) => {
    // The field names contain the platform: `iosDefaultList`.
    const platformName = name.replace(/default|quickentries|quickentryids|ids|list/gi, '');
    return [platformOf(platformName), idsIn(ids)];
  });

const idsOfSinglePlatforms = (fields: Fields): PlatformIds =>
  Object.entries(SINGLE_PLATFORM_KEYS).flatMap(([platform, keys]) => {
    const key = keys.find((name) => name in fields);
    return key ? [[platform, idsIn(fields[key])]] : [];
  });

/**
 * Later sources override earlier ones. Within a source, the keys for a single platform
 * (`SINGLE_PLATFORM_KEYS`) override the combined ones (`ALL_PLATFORMS_KEYS`).
 */
function idsByPlatform(defaults: unknown, sources: readonly Fields[]) {
  const configured = sources.flatMap((fields) => [
    ...ALL_PLATFORMS_KEYS.flatMap((name) => idsOfAllPlatforms(fields[name])),
    ...idsOfSinglePlatforms(fields),
  ]);
  return Object.fromEntries(
    [...idsOfAllPlatforms(defaults), ...configured].filter(
      ([platform]) => platform in SINGLE_PLATFORM_KEYS,
    ),
  );
}

/**
 * Returns the objects that may contain a home page setting, in the order in which `firstSetFieldIn`
 * searches them.
 */
function settingsIn(value: unknown): readonly Fields[] {
  const top = fieldsOf(value);
  return [...SECTION_KEYS.map((name) => fieldsOf(top[name])), top];
}

const RECOMMENDED_PAIR_KEYS = names('header_symbol headerSymbol spotRecommendList');

/** Returns the spot pairs that the exchange recommends, in its order. */
export const readRecommendedPairs = (value: unknown): readonly string[] =>
  listOf(firstSetFieldIn(settingsIn(value), RECOMMENDED_PAIR_KEYS))
    .map((pair) => textOf(fieldsOf(pair).symbol).toUpperCase())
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
  const entries = readAllEntries(sources);
  const configuredIds = firstSetFieldIn(sources, DEFAULT_ID_KEYS);
  const defaultEntries = firstSetFieldIn(sources, DEFAULT_ENTRY_KEYS);
  const platformDefaultIds = idsByPlatform(configuredIds, sources);
  const hasConfiguredIds =
    configuredIds !== undefined || Object.keys(platformDefaultIds).length > 0;
  const functionAreaEntries = readQuickEntries(firstSetFieldIn(sources, FUNCTION_AREA_KEYS));
  const impliedDefaults =
    functionAreaEntries.length > 0
      ? functionAreaEntries
      : entries.filter(({ isDefault }) => isDefault);
  return {
    entries,
    defaultIds: hasConfiguredIds ? idsOf(configuredIds) : idsOf(defaultEntries ?? impliedDefaults),
    platformDefaultIds,
    maxEntries: clampMaxEntries(integerOf(firstSetFieldIn(sources, LIMIT_KEYS))),
  };
}
