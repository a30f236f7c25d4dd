import {
  type Fields,
  fieldsOf,
  firstSetField,
  flagOf,
  idOf,
  integerOf,
  listOf,
  normalizeKeyword,
  textOf,
} from './looseValues';

/** Titles by language, in lower case and with underscores: `zh_cn`. */
export type Titles = Readonly<Record<string, string>>;

/** Target of a shortcut: a page of the app, a web page, or one of the app's menus. */
type LinkKind = 'native' | 'web' | 'popup';

export interface EntryLink {
  readonly kind: LinkKind;
  /**
   * Whether the exchange has sent the kind explicitly, as `urlType`. Otherwise `kind` is derived
   * from other fields, and `openEntry` may use any of the links.
   */
  readonly isCertain: boolean;
  readonly nativeUrl: string;
  readonly webUrl: string;
  readonly popupKey: string;
  /** Coin or pair for which the target is opened. */
  readonly symbol: string;
}

/** Conditions for showing an entry; see `isEntryVisible`. */
export interface EntryConditions {
  readonly isEnabled: boolean;
  readonly forGuests: boolean;
  /** Empty for all platforms. */
  readonly platforms: readonly string[];
  readonly minVersion: string;
}

/** Shortcut to a page, as configured at the exchange. */
export interface QuickEntry extends EntryLink, EntryConditions {
  /** -1 if the entry has no ID. Users can't put such an entry on the home page. */
  readonly id: number;
  readonly title: string;
  readonly titles: Titles;
  /** Whether the entry is hidden if it has no title in the user's language. */
  readonly isStrict: boolean;
  readonly lightIcon: string;
  readonly darkIcon: string;
  readonly categoryId: string;
  readonly categoryName: string;
  readonly categoryTitles: Titles;
  readonly categorySort: number;
  readonly sort: number;
  /** Whether the exchange marks the entry as one of the default shortcuts. */
  readonly isDefault: boolean;
}

const names = (text: string) => text.split(' ');

// Names of the fields that can contain the same value. The first field that is set counts.
const TITLE_KEYS = names('title name displayName entryName');
const LIGHT_ICON_KEYS = names('iconLightUrl imageUrl iconUrl lightImageUrl lightIconUrl iconLight');
const DARK_ICON_KEYS = names(
  'iconDarkUrl nightImageUrl imageDarkUrl darkImageUrl darkIconUrl iconDark',
);
const WEB_URL_KEYS = names('httpUrl url h5Url webUrl');
const NATIVE_URL_KEYS = names('nativeUrl appUrl deeplink deepLink route path visitPath accessPath');
const ENABLED_KEYS = names('enabled isEnabled enable enableFlag openFlag status visible');
const FOR_GUESTS_KEYS = names(
  'visibleWhenLoggedOut showWhenLoggedOut showWhenUnauthenticated guestVisible notLoginShow notLoginVisible showNotLogin notLoggedInVisible isShowWithoutLogin loginlessVisible logoutShow unauthenticatedVisible',
);
const PLATFORM_LIST_KEYS = names(
  'platforms displayPlatforms displayEnds clientTypes platform clientType displayEnd',
);
const MIN_VERSION_KEYS = names('minVersion minimumVersion startVersion appVersion version');
const LANGUAGE_POLICY_KEYS = names('languagePolicy multilingualPolicy i18nPolicy languageStrategy');
const OPEN_MODE_KEYS = names(
  'openMode accessPathType visitType jumpType routeType navigationType openType accessMode',
);
const DEFAULT_FLAG_KEYS = names('isDefault defaultSelected inDefaultArea defaultFlag selected');
const SORT_KEYS = names('sort order sortNo sequence weight');
const CATEGORY_ID_KEYS = names('categoryId categoryCode groupId');
const CATEGORY_NAME_KEYS = names('categoryName groupName');
const CATEGORY_SORT_KEYS = names('categorySort categoryOrder groupSort');

const TITLES_KEYS = names(
  'localizedTitles localizedNames categoryNames nameMap titles names i18n nameI18n multilingualNames',
);
const SINGLE_LANGUAGE_KEYS: Readonly<Record<string, readonly string[]>> = {
  en_us: names('nameEn titleEn enUS en_US'),
  zh_cn: names('nameZhCn titleZhCn zhCN zh_CN'),
  zh_tw: names('nameZhTw titleZhTw zhTW zh_TW'),
};

function titlesOf(fields: Fields): Titles {
  const singleTitles = Object.entries(SINGLE_LANGUAGE_KEYS).map(([language, keys]) => [
    language,
    firstSetField(fields, keys),
  ]);
  const all = [...Object.entries(fieldsOf(firstSetField(fields, TITLES_KEYS))), ...singleTitles];
  return Object.fromEntries(
    all
      .map(([language, title]) => [
        String(language).trim().toLowerCase().replaceAll('-', '_'),
        textOf(title),
      ])
      .filter(([, title]) => title),
  );
}

const defaultTitle = (titles: Titles) =>
  titles.en_us ?? titles.en ?? Object.values(titles)[0] ?? '';

const PLATFORM_WORDS: Readonly<Record<string, readonly string[]>> = {
  android: ['1', 'androidapp'],
  ios: ['2', 'iphone', 'ipad', 'apple', 'iosapp'],
  web: ['h5', 'browser'],
};

export function platformOf(value: unknown): string {
  const word = normalizeKeyword(value);
  const [platform = word] =
    Object.entries(PLATFORM_WORDS).find(([, aliases]) => aliases.includes(word)) ?? [];
  return platform;
}

const PLATFORM_NAME_KEYS = names('value name code platform clientType');

function platformsOf(fields: Fields): readonly string[] {
  const value = firstSetField(fields, PLATFORM_LIST_KEYS);
  const items = Array.isArray(value) ? value : textOf(value).split(/[,;/|\s]+/);
  const words = items.map((item) =>
    platformOf(firstSetField(fieldsOf(item), PLATFORM_NAME_KEYS) ?? item),
  );
  // Search results have one field for each platform instead: `androidVisible` and `iosVisible`.
  const hiddenPlatforms = (['android', 'ios'] as const).filter(
    (platform) => integerOf(fields[`${platform}Visible`]) === 0,
  );
  // An empty list would mean all platforms, so return a name that matches none.
  if (hiddenPlatforms.length === 2) return ['nowhere'];
  if (hiddenPlatforms.length > 0)
    return ['android', 'ios'].filter((name) => !hiddenPlatforms.includes(name as never));
  return [...new Set(words)].filter(Boolean);
}

const STRICT_WORDS = names(
  '0 2 strict nofallback hide notdefault nondefault nodefault required hidewhenmissing',
);

/**
 * Returns whether the entry is hidden without a title in the user's language. The exchange sends a
 * keyword, or a boolean that is false for such an entry.
 */
const isStrict = (value: unknown) =>
  value === false || STRICT_WORDS.includes(normalizeKeyword(value));

const POPUP_WORDS = names('popup dialog modal sheet bottomsheet lightbox 弹窗');
const WEB_WORDS = names('url h5 http https web webview 网址 网页');
const NATIVE_WORDS = names('native page route app nativepage 页面 原生页面');

// The same number means different kinds in `urlType` and in the open mode.
const KINDS_BY_URL_TYPE: Readonly<Record<number, LinkKind>> = { 1: 'native', 2: 'web', 3: 'popup' };
const KINDS_BY_OPEN_MODE: Readonly<Record<number, LinkKind>> = { 1: 'web', 3: 'popup' };

function linkKind(fields: Fields, webUrl: string, nativeUrl: string) {
  const type = integerOf(fields.urlType);
  if (type !== undefined)
    return { kind: KINDS_BY_URL_TYPE[type] ?? 'native', isCertain: type in KINDS_BY_URL_TYPE };
  const mode = firstSetField(fields, OPEN_MODE_KEYS);
  const word = normalizeKeyword(mode);
  const guess = webUrl && !nativeUrl ? 'web' : 'native';
  const kind =
    typeof mode === 'number'
      ? (KINDS_BY_OPEN_MODE[mode] ?? 'native')
      : (POPUP_WORDS.includes(word) && 'popup') ||
        (WEB_WORDS.includes(word) && 'web') ||
        (NATIVE_WORDS.includes(word) && 'native') ||
        guess;
  return { kind, isCertain: false };
}

interface EntryContext {
  /** Record of the category that contains the entry. */
  readonly category?: Fields | undefined;
  readonly categorySort?: number;
  readonly sort?: number;
  readonly forGuests?: boolean;
}

/** Reads a shortcut in any of the formats that the exchange sends. */
export function readQuickEntry(value: unknown, context: EntryContext = {}): QuickEntry {
  const fields = fieldsOf(value);
  const category = context.category ?? fieldsOf(fields.category ?? fields.group);
  const titles = titlesOf(fields);
  const categoryTitles = titlesOf(category);
  const [webUrl, nativeUrl] = [WEB_URL_KEYS, NATIVE_URL_KEYS].map((keys) =>
    textOf(firstSetField(fields, keys)),
  );
  const guests = firstSetField(fields, FOR_GUESTS_KEYS);
  const isOn = (source: Fields) => flagOf(firstSetField(source, ENABLED_KEYS), true);
  const { kind, isCertain } = linkKind(fields, webUrl ?? '', nativeUrl ?? '');
  return {
    id: idOf(fields),
    title: textOf(firstSetField(fields, TITLE_KEYS)) || defaultTitle(titles),
    titles,
    isStrict: isStrict(firstSetField(fields, LANGUAGE_POLICY_KEYS)),
    lightIcon: textOf(firstSetField(fields, LIGHT_ICON_KEYS)),
    darkIcon: textOf(firstSetField(fields, DARK_ICON_KEYS)),
    kind,
    isCertain,
    webUrl: webUrl ?? '',
    nativeUrl: nativeUrl ?? '',
    popupKey: textOf(fields.popupKey),
    symbol: textOf(fields.symbol),
    isEnabled: isOn(fields) && isOn(category),
    forGuests:
      typeof guests === 'number' ? guests === 1 : flagOf(guests, context.forGuests ?? false),
    platforms: platformsOf(fields),
    minVersion: textOf(firstSetField(fields, MIN_VERSION_KEYS)),
    categoryId: textOf(
      firstSetField(fields, CATEGORY_ID_KEYS) ??
        firstSetField(category, names('id categoryId code')),
    ),
    categoryName: textOf(
      firstSetField(fields, CATEGORY_NAME_KEYS) ??
        firstSetField(category, names('name title categoryName displayName')) ??
        defaultTitle(categoryTitles),
    ),
    categoryTitles,
    categorySort:
      integerOf(firstSetField(fields, CATEGORY_SORT_KEYS)) ??
      integerOf(firstSetField(category, names('sort order sortNo sequence'))) ??
      context.categorySort ??
      0,
    sort: integerOf(firstSetField(fields, SORT_KEYS)) ?? context.sort ?? 0,
    isDefault: flagOf(firstSetField(fields, DEFAULT_FLAG_KEYS), false),
  };
}

interface ListContext extends Omit<EntryContext, 'sort'> {
  readonly categories?: ReadonlyMap<string, Fields>;
}

/**
 * If no entry has a sort number, the order of the list counts. If only some have one, a missing
 * number means 0, which the exchange leaves out.
 */
export function readQuickEntries(
  value: unknown,
  { categories, ...context }: ListContext = {},
): readonly QuickEntry[] {
  const entries = listOf(value).map(fieldsOf);
  const isSorted = entries.some((fields) => firstSetField(fields, SORT_KEYS) !== undefined);
  return entries.flatMap((fields, index) => {
    if (Object.keys(fields).length === 0) return [];
    const category =
      context.category ?? categories?.get(textOf(firstSetField(fields, CATEGORY_ID_KEYS)));
    return [readQuickEntry(fields, { ...context, category, sort: isSorted ? 0 : index })];
  });
}
