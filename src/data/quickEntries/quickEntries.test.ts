import { expect, test, vi } from 'vitest';
import { readBanners, readEntryConfig, readInvitationLink } from './EntryConfig';
import { readCatalogue } from './entryQueries';
import { isOlderVersion } from './isEntryVisible';
import { readQuickEntries } from './QuickEntry';
import { arrangeEntries, groupByCategory } from './useQuickEntries';

const shell = vi.hoisted(() => ({ platform: null as string | null }));
vi.mock('@/platform/shell', async (original) => ({
  ...(await original<typeof import('@/platform/shell')>()),
  shellPlatform: () => shell.platform,
}));

const user = { locale: 'en-US', isSignedIn: true, catalogue: null } as const;
const visibleTitles = (entries: readonly object[], viewer = {}) =>
  arrangeEntries(readEntryConfig({ quick_entries: entries }), { ...user, ...viewer }).all.map(
    ({ id, title }) => title || id,
  );

test('reads an entry with alternative field names and values', () => {
  const [entry] = readQuickEntries({
    rows: [
      {
        quickEntryId: '12',
        name: ' Card ',
        deeplink: 'tembix://zizav',
        iconUrl: 'light.png',
        nightImageUrl: 'dark.png',
        openType: 'H5',
        displayEnds: 'Android/iPhone, h5',
        i18nPolicy: 'No-Fallback',
        notLoginShow: 'yes',
        category: { code: 3, title: 'Assets', status: 'show', order: '2' },
      },
    ],
  });
  expect(entry).toMatchObject({
    id: 12,
    title: 'Card',
    nativeUrl: 'tembix://zizav',
    lightIcon: 'light.png',
    darkIcon: 'dark.png',
    kind: 'web',
    platforms: ['android', 'ios', 'web'],
    isStrict: true,
    forGuests: true,
    isEnabled: true,
    categoryId: '3',
    categoryName: 'Assets',
    categorySort: 2,
  });
});

test.each([
  ['zh-Hant-HK', '資產'],
  ['zh-Hans-CN', '资产'],
  ['fa-IR', 'Assets'],
] as const)('shows a user with the language %s the title %s', (locale, title) => {
  const titles = { en_us: 'Assets', zh_cn: '资产', 'el-GR': '資產' };
  expect(visibleTitles([{ id: 1, titles, guestVisible: 1 }], { locale })).toEqual([title]);
});

test.each([
  [{ urlType: 2, openMode: 'native' }, 'web', true],
  [{ openMode: 1 }, 'web', false],
  [{ openMode: 2 }, 'native', false],
  [{ openMode: '弹窗' }, 'popup', false],
  [{ httpUrl: 'https://a.b' }, 'web', false],
  [{ httpUrl: 'https://a.b', nativeUrl: 'kyc' }, 'native', false],
])('reads %j as a link of the kind %s', (link, kind, isCertain) => {
  expect(readQuickEntries([{ id: 1, ...link }])[0]).toMatchObject({ kind, isCertain });
});

test.each([
  [{ kingkong: { entryIds: '3, 5;5|9', maxSlots: 12 } }, [3, 5, 9], 7],
  [{ kingkong: { entryIds: [7, '8', { entryId: 9.0 }, null, 'a'] }, maxSlots: '3' }, [7, 8, 9], 3],
  [{ quickEntryConfig: { defaultEntryIds: [1] }, selectedIds: [2] }, [1], 7],
  [{ quickEntries: [{ id: 4 }, { id: 5, isDefault: 1 }], maxSlots: 0 }, [5], 7],
  [{ kingkong: 5 }, [], 7],
])('reads the default IDs and the maximum number from %j', (config, defaultIds, maxEntries) => {
  expect(readEntryConfig(config)).toMatchObject({ defaultIds, maxEntries });
});

test('finds the campaigns and the general invitation link in the shortcut section and beside it', () => {
  const campaigns = [{ id: 1, title: 'Summer' }];
  const inviteURL = 'https://tembix.test/i';
  for (const response of [
    { kingkong: { banners: campaigns, inviteURL } },
    { bannerList: campaigns, inviteURL },
  ]) {
    expect(readBanners(response)).toMatchObject(campaigns);
    expect(readInvitationLink(response)).toBe(inviteURL);
  }
});

test('reads separate default IDs for each platform', () => {
  const config = {
    androidDefaultIds: '1,2',
    defaultByPlatform: { ANDROID_IDS: [9], iosDefaultList: { ids: [3] }, harmony: [4] },
  };
  expect(readEntryConfig(config).platformDefaultIds).toEqual({ android: [1, 2], ios: [3] });
  const later = { kingkong: config, defaultByPlatform: { android: [5] } };
  expect(readEntryConfig(later).platformDefaultIds).toEqual({ android: [5], ios: [3] });
});

test('hides entries that are not meant for this user, platform, version or language', () => {
  const entries = [
    { id: 1, title: 'all' },
    { id: 2, title: 'off', enabled: 'hidden' },
    { id: 3, title: 'iPhone', platforms: ['iOS', 'h5'] },
    { id: 4, title: 'later', minVersion: '99.0' },
    { id: 5, title: 'broken', minVersion: 'two' },
    { id: 6, title: 'guests', guestVisible: 1, platforms: 'Mobile' },
    { id: 7, title: 'not guests', guestVisible: 2 },
    { id: 8, nameZhCn: '中文', languagePolicy: 'strict' },
    { id: 6, title: 'twice' },
    { id: 9, title: 'nowhere', androidVisible: 0, iosVisible: 0 },
  ];
  expect(visibleTitles(entries)).toEqual(['all', 'guests', 'not guests']);
  expect(visibleTitles(entries, { isSignedIn: false })).toEqual(['guests']);
  expect(visibleTitles(entries, { locale: 'zh-Hans-CN' })).toContain('中文');
  shell.platform = 'ios';
  expect(visibleTitles(entries)).toContain('iPhone');
  shell.platform = null;
});

test.each([
  ['2.0.1119', '2.0.999', false],
  ['2.0.1119', '2.0.1120', true],
  ['2.0', '2.0.0', true],
  ['2.0.0', '2.0', false],
  ['2.0', '2..0', null],
])('compares versions: %s is older than %s: %s', (version, than, isOlder) => {
  expect(isOlderVersion(version, than)).toBe(isOlder);
});

test('applies the configured maximum of shortcuts only to signed-in users', () => {
  const ids = [1, 2, 3, 4, 5, 6, 7, 8];
  const config = readEntryConfig({
    quick_entries: ids.map((id) => ({ id, title: `${id}`, guestVisible: 1 })),
    kingkong: { entryIds: ids, maxSlots: 2 },
  });
  const numberFor = (isSignedIn: boolean) =>
    arrangeEntries(config, { ...user, isSignedIn }).selected.length;
  expect([numberFor(true), numberFor(false)]).toEqual([2, 7]);
});

test("shows the chosen shortcuts in the user's order, without those that no longer exist", () => {
  const config = readEntryConfig({
    quick_entries: [1, 2, 3].map((id) => ({ id, title: `${id}`, categoryId: id % 2 })),
    kingkong: { entryIds: [2, 1] },
  });
  const arrangeFor = (response: object | null) => {
    const catalogue = response && readCatalogue(response);
    return arrangeEntries(config, { ...user, catalogue });
  };
  const selectedIds = (selected: object) => arrangeFor({ selected }).selected.map(({ id }) => id);
  expect(selectedIds({ items: [{ id: 3 }, { id: 99 }, { id: 1 }, { id: 3 }] })).toEqual([3, 1]);
  expect(selectedIds({ items: null })).toEqual([]);
  expect(arrangeFor(null).selected.map(({ id }) => id)).toEqual([2, 1]);
  const own = arrangeFor({
    selected: { items: [8, 7], maxSlots: '1', homeVisible: 'off' },
    categories: [
      {
        categoryId: 4,
        categoryName: 'Own',
        entries: [
          { id: 7, name: 'Seven' },
          { id: 8, name: 'Eight' },
        ],
      },
    ],
  });
  expect(own).toMatchObject({
    maxEntries: 1,
    isOnHome: false,
    selected: [{ id: 8, categoryName: 'Own' }],
  });
  expect(own.all.map(({ title }) => title)).toEqual(['Seven', 'Eight']);
  expect(readCatalogue({ selected: { maxSlots: 0 } }).maxEntries).toBe(1);
  const few = { ...config, maxEntries: 2 };
  const catalogue = readCatalogue({ selected: { items: [1, 2, 3] } });
  expect(arrangeEntries(few, { ...user, catalogue }).selected).toHaveLength(2);
  const { all } = arrangeEntries(config, user);
  expect(groupByCategory(all).map(({ entries }) => entries.map(({ id }) => id))).toEqual([
    [1, 3],
    [2],
  ]);
});

test("takes the coin of a user's own deposit shortcut from the general entry with the same ID", () => {
  const config = readEntryConfig({
    quick_entries: [
      { id: 4, name: 'Deposit USDC', symbol: 'USDC' },
      { name: 'without a number', symbol: 'BTC' },
    ],
  });
  const entries = [{ id: 4, name: 'Deposit USDC' }, { name: 'Deposit' }];
  const catalogue = readCatalogue({ categories: [{ categoryId: 1, entries }] });
  const { all } = arrangeEntries(config, { ...user, catalogue });
  expect(all.map(({ symbol }) => symbol)).toEqual(['USDC', '']);
});

test.each([
  ['by their positions, where a missing one means 0', [2, 1, undefined], 'c b a'],
  ['as the exchange lists them if none has a position', [undefined, undefined, undefined], 'a b c'],
])('sorts entries %s', (_, places, order) => {
  const entries = places.map((sort, index) => ({ id: index + 1, name: 'abc'[index], sort }));
  expect(visibleTitles(entries).join(' ')).toBe(order);
});
