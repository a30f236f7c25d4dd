import {
  type Fields,
  fieldsOf,
  firstOf,
  flagOf,
  idOf,
  integerOf,
  listOf,
  textOf,
  wordOf,
} from './looseValues';

/** By language, in small letters: "zh_cn". */
export type Titles = Readonly<Record<string, string>>;

/** What a tap opens: a page of the app, a web page, or one of the app's menus. */
type LinkKind = 'native' | 'web' | 'popup';

export interface EntryLink {
  readonly kind: LinkKind;
  /** The exchange has said so, and no other way than this one is meant. */
  readonly isCertain: boolean;
  readonly nativeUrl: string;
  readonly webUrl: string;
  readonly popupKey: string;
  /** The coin or pair that it is about. */
  readonly symbol: string;
}

/** Decides who sees an entry. */
export interface EntryConditions {
  readonly isEnabled: boolean;
  readonly forGuests: boolean;
  /** None for all of them. */
  readonly platforms: readonly string[];
  readonly leastVersion: string;
}

/** A shortcut to a page, as the exchange has set it up. */
export interface QuickEntry extends EntryLink, EntryConditions {
  /** -1 for one that can't be chosen. */
  readonly id: number;
  readonly title: string;
  readonly titles: Titles;
  /** Hidden from those whose language it has no title in. */
  readonly isStrict: boolean;
  readonly lightIcon: string;
  readonly darkIcon: string;
  readonly categoryId: string;
  readonly categoryName: string;
  readonly categoryTitles: Titles;
  readonly categorySort: number;
  readonly sort: number;
  /** One of those that are there before the user chooses. */
  readonly isUsual: boolean;
}

const names = (text: string) => text.split(' ');

const TITLE = names('title name displayName entryName');
const LIGHT_ICON = names('iconLightUrl imageUrl iconUrl lightImageUrl lightIconUrl iconLight');
const DARK_ICON = names('iconDarkUrl nightImageUrl imageDarkUrl darkImageUrl darkIconUrl iconDark');
const WEB_URL = names('httpUrl url h5Url webUrl');
const NATIVE_URL = names('nativeUrl appUrl deeplink deepLink route path visitPath accessPath');
const ENABLED = names('enabled isEnabled enable enableFlag openFlag status visible');
const FOR_GUESTS = names(
  'visibleWhenLoggedOut showWhenLoggedOut showWhenUnauthenticated guestVisible notLoginShow notLoginVisible showNotLogin notLoggedInVisible isShowWithoutLogin loginlessVisible logoutShow unauthenticatedVisible',
);
const PLATFORMS = names(
  'platforms displayPlatforms displayEnds clientTypes platform clientType displayEnd',
);
const VERSION = names('minVersion minimumVersion startVersion appVersion version');
const POLICY = names('languagePolicy multilingualPolicy i18nPolicy languageStrategy');
const OPEN_MODE = names(
  'openMode accessPathType visitType jumpType routeType navigationType openType accessMode',
);
const USUAL = names('isDefault defaultSelected inDefaultArea defaultFlag selected');
const SORT = names('sort order sortNo sequence weight');
const CATEGORY_ID = names('categoryId categoryCode groupId');
const CATEGORY_NAME = names('categoryName groupName');
const CATEGORY_SORT = names('categorySort categoryOrder groupSort');

const TITLES = names(
  'localizedTitles localizedNames categoryNames nameMap titles names i18n nameI18n multilingualNames',
);
const TITLES_APART: Readonly<Record<string, readonly string[]>> = {
  en_us: names('nameEn titleEn enUS en_US'),
  zh_cn: names('nameZhCn titleZhCn zhCN zh_CN'),
  zh_tw: names('nameZhTw titleZhTw zhTW zh_TW'),
};

function titlesOf(fields: Fields): Titles {
  const apart = Object.entries(TITLES_APART).map(([language, keys]) => [
    language,
    firstOf(fields, keys),
  ]);
  const all = [...Object.entries(fieldsOf(firstOf(fields, TITLES))), ...apart];
  return Object.fromEntries(
    all
      .map(([language, title]) => [
        String(language).trim().toLowerCase().replaceAll('-', '_'),
        textOf(title),
      ])
      .filter(([, title]) => title),
  );
}

const usualTitle = (titles: Titles) => titles.en_us ?? titles.en ?? Object.values(titles)[0] ?? '';

const PLATFORM_WORDS: Readonly<Record<string, readonly string[]>> = {
  android: ['1', 'androidapp'],
  ios: ['2', 'iphone', 'ipad', 'apple', 'iosapp'],
  web: ['h5', 'browser'],
};

export function platformOf(value: unknown): string {
  const word = wordOf(value);
  const [known = word] =
    Object.entries(PLATFORM_WORDS).find(([, aliases]) => aliases.includes(word)) ?? [];
  return known;
}

const PLATFORM = names('value name code platform clientType');

function platformsOf(fields: Fields): readonly string[] {
  const value = firstOf(fields, PLATFORMS);
  const listed = Array.isArray(value) ? value : textOf(value).split(/[,;/|\s]+/);
  const words = listed.map((one) => platformOf(firstOf(fieldsOf(one), PLATFORM) ?? one));
  // Search results say it of each platform apart.
  const apart = (['android', 'ios'] as const).filter(
    (platform) => integerOf(fields[`${platform}Visible`]) === 0,
  );
  if (apart.length === 2) return ['nowhere'];
  if (apart.length > 0) return ['android', 'ios'].filter((name) => !apart.includes(name as never));
  return [...new Set(words)].filter(Boolean);
}

const STRICT = names(
  '0 2 strict nofallback hide notdefault nondefault nodefault required hidewhenmissing',
);

/** Yes is "another language will do". */
const isStrict = (value: unknown) => value === false || STRICT.includes(wordOf(value));

const POPUP = names('popup dialog modal sheet bottomsheet lightbox 弹窗');
const WEB = names('url h5 http https web webview 网址 网页');
const NATIVE = names('native page route app nativepage 页面 原生页面');

/** The two numberings differ. */
const KINDS: Readonly<Record<number, LinkKind>> = { 1: 'native', 2: 'web', 3: 'popup' };
const MODES: Readonly<Record<number, LinkKind>> = { 1: 'web', 3: 'popup' };

function linkKind(fields: Fields, webUrl: string, nativeUrl: string) {
  const type = integerOf(fields.urlType);
  if (type !== undefined) return { kind: KINDS[type] ?? 'native', isCertain: type in KINDS };
  const mode = firstOf(fields, OPEN_MODE);
  const word = wordOf(mode);
  const guess = webUrl && !nativeUrl ? 'web' : 'native';
  const said =
    typeof mode === 'number'
      ? (MODES[mode] ?? 'native')
      : (POPUP.includes(word) && 'popup') ||
        (WEB.includes(word) && 'web') ||
        (NATIVE.includes(word) && 'native') ||
        guess;
  return { kind: said, isCertain: false };
}

interface Surroundings {
  /** The record of the category that it stands in. */
  readonly category?: Fields | undefined;
  readonly categorySort?: number;
  readonly sort?: number;
  readonly forGuests?: boolean;
}

/** Takes whatever the exchange says of a shortcut. */
export function readQuickEntry(value: unknown, around: Surroundings = {}): QuickEntry {
  const fields = fieldsOf(value);
  const category = around.category ?? fieldsOf(fields.category ?? fields.group);
  const titles = titlesOf(fields);
  const categoryTitles = titlesOf(category);
  const [webUrl, nativeUrl] = [WEB_URL, NATIVE_URL].map((keys) => textOf(firstOf(fields, keys)));
  const guests = firstOf(fields, FOR_GUESTS);
  const isOn = (of: Fields) => flagOf(firstOf(of, ENABLED), true);
  const { kind, isCertain } = linkKind(fields, webUrl ?? '', nativeUrl ?? '');
  return {
    id: idOf(fields),
    title: textOf(firstOf(fields, TITLE)) || usualTitle(titles),
    titles,
    isStrict: isStrict(firstOf(fields, POLICY)),
    lightIcon: textOf(firstOf(fields, LIGHT_ICON)),
    darkIcon: textOf(firstOf(fields, DARK_ICON)),
    kind,
    isCertain,
    webUrl: webUrl ?? '',
    nativeUrl: nativeUrl ?? '',
    popupKey: textOf(fields.popupKey),
    symbol: textOf(fields.symbol),
    isEnabled: isOn(fields) && isOn(category),
    forGuests:
      typeof guests === 'number' ? guests === 1 : flagOf(guests, around.forGuests ?? false),
    platforms: platformsOf(fields),
    leastVersion: textOf(firstOf(fields, VERSION)),
    categoryId: textOf(
      firstOf(fields, CATEGORY_ID) ?? firstOf(category, names('id categoryId code')),
    ),
    categoryName: textOf(
      firstOf(fields, CATEGORY_NAME) ??
        firstOf(category, names('name title categoryName displayName')) ??
        usualTitle(categoryTitles),
    ),
    categoryTitles,
    categorySort:
      integerOf(firstOf(fields, CATEGORY_SORT)) ??
      integerOf(firstOf(category, names('sort order sortNo sequence'))) ??
      around.categorySort ??
      0,
    sort: integerOf(firstOf(fields, SORT)) ?? around.sort ?? 0,
    isUsual: flagOf(firstOf(fields, USUAL), false),
  };
}

interface ListSurroundings extends Omit<Surroundings, 'sort'> {
  readonly categories?: ReadonlyMap<string, Fields>;
}

/** Where none says its place, that in the list counts; where others do, the first one's 0 was left out. */
export function readQuickEntries(
  value: unknown,
  { categories, ...around }: ListSurroundings = {},
): readonly QuickEntry[] {
  const entries = listOf(value).map(fieldsOf);
  const isSorted = entries.some((fields) => firstOf(fields, SORT) !== undefined);
  return entries.flatMap((fields, place) => {
    if (Object.keys(fields).length === 0) return [];
    const category = around.category ?? categories?.get(textOf(firstOf(fields, CATEGORY_ID)));
    return [readQuickEntry(fields, { ...around, category, sort: isSorted ? 0 : place })];
  });
}
