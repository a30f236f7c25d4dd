import { drawIcon } from '../../http/drawIcon';
import { inLanguage } from '../../http/inLanguage';
import { badParameter } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import {
  type Call,
  forSignedIn,
  get,
  post,
  RawResponse,
  type Route,
  type SignedInCall,
} from '../../http/route';
import { defineAccountState } from '../state';
import {
  DEFAULT_ENTRY_IDS,
  DEPOSIT_MENU,
  MAX_QUICK_ENTRIES,
  QUICK_ENTRIES,
  type QuickEntry,
  WITHDRAWAL_MENU,
} from './entryTable';

interface ShortcutSettings {
  /** Null until the user has chosen shortcuts. */
  ids: readonly number[] | null;
  isVisible: boolean;
}

const shortcutSettingsOf = defineAccountState(
  'quickEntries',
  (): ShortcutSettings => ({ ids: null, isVisible: true }),
);

const NATIVE_URL_TYPE = 1;
const POPUP_URL_TYPE = 3;
const MENUS = [DEPOSIT_MENU, WITHDRAWAL_MENU];

export const linkOf = ({ target }: QuickEntry) => {
  const isMenu = MENUS.includes(target);
  return {
    urlType: isMenu ? POPUP_URL_TYPE : NATIVE_URL_TYPE,
    nativeUrl: isMenu ? '' : target,
    httpUrl: '',
    popupKey: isMenu ? target : '',
  };
};

export const iconsOf = ({ headers }: Call, { id }: QuickEntry) => ({
  iconLightUrl: `http://${headers.host}/static/quick-entry/${id}-light.svg`,
  iconDarkUrl: `http://${headers.host}/static/quick-entry/${id}-dark.svg`,
});

const entryRecord = (call: Call, entry: QuickEntry) => ({
  id: entry.id,
  name: inLanguage(call, entry.name),
  ...linkOf(entry),
  ...iconsOf(call, entry),
});

const sortedEntries = QUICK_ENTRIES.map((entry) => ({
  entry,
  sort: QUICK_ENTRIES.filter(({ category }) => category === entry.category).indexOf(entry),
}));

const appConfig = (call: Call) => ({
  quick_entries: sortedEntries.map(({ entry, sort }) => ({
    ...entryRecord(call, entry),
    categoryId: entry.category.id,
    categorySort: entry.category.id - 1,
    categoryName: inLanguage(call, entry.category.name),
    symbol: null,
    sort,
    guestVisible: 1,
  })),
  kingkong: { style: 1, entryIds: DEFAULT_ENTRY_IDS, maxSlots: MAX_QUICK_ENTRIES },
  trader_recommend_uids: [],
  rank_switches: { spot: [], contract: [] },
  recommend_coin: [],
  optional_recommend_contract: [],
  hot_list: { spot: [], contract: [] },
});

const entryWithId = (id: number) => QUICK_ENTRIES.find((entry) => entry.id === id);

function selection(call: SignedInCall) {
  const { ids, isVisible } = shortcutSettingsOf(call.exchange, call.account);
  return {
    items: (ids ?? DEFAULT_ENTRY_IDS).flatMap((id) => {
      const entry = entryWithId(id);
      return entry ? [entryRecord(call, entry)] : [];
    }),
    truncated: false,
    source: ids ? 'USER' : 'DEFAULT',
    homeVisible: isVisible,
  };
}

function catalogue(call: SignedInCall) {
  const categories = [...new Set(QUICK_ENTRIES.map((entry) => entry.category))];
  return {
    selected: { ...selection(call), maxSlots: MAX_QUICK_ENTRIES },
    categories: categories.map((category) => ({
      categoryId: category.id,
      categoryName: inLanguage(call, category.name),
      sort: category.id - 1,
      entries: sortedEntries
        .filter(({ entry }) => entry.category === category)
        .map(({ entry, sort }) => ({ ...entryRecord(call, entry), sort })),
    })),
  };
}

function readIds(value: unknown): number[] {
  if (!Array.isArray(value) || !value.every(Number.isInteger)) throw badParameter('entryIds');
  const ids = [...new Set<number>(value)];
  if (ids.length > MAX_QUICK_ENTRIES) throw refusals.tooManyQuickEntries();
  const unknown = ids.find((id) => !entryWithId(id));
  if (unknown !== undefined) throw refusals.noSuchQuickEntry(unknown);
  return ids;
}

/**
 * Saves the user's shortcuts, and whether the home page shows them. Fields that are missing from
 * the request keep their values.
 */
function save({ exchange, account, body: { entryIds, homeVisible } }: SignedInCall): boolean {
  const settings = shortcutSettingsOf(exchange, account);
  if (homeVisible !== undefined && typeof homeVisible !== 'boolean') {
    throw badParameter('homeVisible');
  }
  if (entryIds !== undefined) settings.ids = readIds(entryIds);
  if (homeVisible !== undefined) settings.isVisible = homeVisible;
  return true;
}

function reset({ exchange, account }: SignedInCall): boolean {
  Object.assign(shortcutSettingsOf(exchange, account), { ids: null, isVisible: true });
  return true;
}

async function entryPicture({ params: { file = '' } }: Call): Promise<RawResponse> {
  const [, id, theme] = /^(\d+)-(light|dark)\.svg$/.exec(file) ?? [];
  const entry = entryWithId(Number(id));
  if (!entry) throw refusals.notFound();
  const color = theme === 'dark' ? '#f3f3f4' : '#17243a';
  const drawing = await drawIcon(entry.icon, { size: 48, color, strokeWidth: 1.75 });
  return new RawResponse('image/svg+xml', drawing);
}

/** The exchange calls the shortcuts of the home page "kingkong". */
export const quickEntryRoutes: readonly Route[] = [
  post('/operations/api/app/common/app_config_data_v7', appConfig),
  forSignedIn('GET', '/operations/api/app_kingkong/user', selection),
  forSignedIn('POST', '/operations/api/app_kingkong/user', save),
  forSignedIn('GET', '/operations/api/app_kingkong/user/catalog', catalogue),
  forSignedIn('POST', '/operations/api/app_kingkong/user/reset', reset),
  get('/static/quick-entry/:file', entryPicture),
];
