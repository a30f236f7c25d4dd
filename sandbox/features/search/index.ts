import { inLanguage, type ServerText } from '../../http/inLanguage';
import { textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Call, get, type Route } from '../../http/route';
import { dayFigures } from '../../markets/dayFigures';
import { isNew, isOpen, type MarketKind } from '../../markets/Instrument';
import { searchEarnProducts } from '../earn/productResponses';
import type { SandboxFeature } from '../Feature';
import { CAMPAIGNS, campaignPictureUrl } from '../home/campaign';
import { coinIconUrl } from '../markets/coinIcons';
import { NOTICES, noticeTime } from '../notices/notices';
import { QUICK_ENTRIES } from '../quickEntries/entryTable';
import { iconsOf, linkOf } from '../quickEntries/quickEntries';

const MAX_ITEMS = 20;
const TROUBLE = 'search trouble';
const DOWN = 'search down';
/** Groups that can't be searched in the scenario "search trouble". */
const UNAVAILABLE = ['ACTIVITY', 'NOTICE'];

const matches = (keyword: string, ...texts: string[]) =>
  texts.some((text) => text.toLowerCase().includes(keyword));

const matchesText = (call: Call, keyword: string, { en, zh }: ServerText) =>
  matches(keyword, en, inLanguage(call, { en, zh }));

/** Finds symbols. Those that start with the typed text come before those that only contain it. */
function symbols(call: Call, keyword: string, market: MarketKind) {
  const now = call.exchange.now();
  const typed = keyword.replace(/[\s/_-]/g, '');
  return call.exchange.markets
    .all(market)
    .filter(
      ({ symbol, coin, quote }) =>
        matches(typed, symbol, coin.showName + quote) || matches(keyword, coin.fullName),
    )
    .sort(
      (one, other) =>
        Number(other.symbol.toLowerCase().startsWith(typed)) -
        Number(one.symbol.toLowerCase().startsWith(typed)),
    )
    .map((instrument) => {
      const { coin, quote, symbol } = instrument;
      const figures = isOpen(instrument, now) ? dayFigures(instrument, now) : null;
      return {
        symbol,
        display: market === 'spot' ? `${coin.showName}/${quote}` : symbol,
        base: coin.name,
        quote,
        coinName: coin.fullName,
        icon: coinIconUrl(String(call.headers.host), coin),
        price: figures?.close ?? '',
        changeRate: figures?.rose ?? '',
        isNew: isNew(instrument, now),
      };
    });
}

const functions = (call: Call, keyword: string) =>
  QUICK_ENTRIES.filter(({ name }) => matchesText(call, keyword, name)).map((entry, index) => ({
    title: inLanguage(call, entry.name),
    subTitle: inLanguage(call, entry.category.name),
    categoryId: entry.category.id,
    i18nMode: 'FALLBACK',
    ...iconsOf(call, entry),
    ...linkOf(entry),
    symbol: '',
    minVersion: '',
    androidVisible: 1,
    iosVisible: 1,
    sort: index,
    enabled: 1,
    guestVisible: 1,
  }));

const activities = (call: Call, keyword: string) =>
  CAMPAIGNS.filter(({ title }) => matchesText(call, keyword, title)).map((campaign) => ({
    activityId: String(campaign.id),
    activityName: inLanguage(call, campaign.title),
    subtitle: inLanguage(call, campaign.text),
    activityUrl: campaign.target,
    image: campaignPictureUrl(call, campaign, 'light'),
    startTime: '',
    endTime: '',
  }));

const notices = (call: Call, keyword: string) =>
  NOTICES.filter(({ title }) => matchesText(call, keyword, title)).map((notice) => ({
    noticeId: notice.id,
    title: inLanguage(call, notice.title),
    publishTime: new Date(noticeTime(call, notice)).toISOString(),
  }));

function findAll(call: Call) {
  const { scenario } = call.exchange;
  if (scenario === DOWN) throw refusals.searchDown();
  const typed = textField(call.query, 'keyword');
  const keyword = typed.trim().toLowerCase();
  const unavailableGroups = scenario === TROUBLE ? UNAVAILABLE : [];
  const found: Record<string, readonly object[]> = {
    SPOT: symbols(call, keyword, 'spot'),
    FUTURES: symbols(call, keyword, 'futures'),
    EARN: searchEarnProducts(call, (...texts) => matches(keyword, ...texts)),
    FUNCTION: functions(call, keyword),
    ACTIVITY: activities(call, keyword),
    NOTICE: notices(call, keyword),
  };
  return {
    keyword: typed,
    groups: Object.entries(found)
      .filter(([type]) => !unavailableGroups.includes(type))
      .map(([type, items]) => ({
        type,
        total: items.length,
        truncated: items.length > MAX_ITEMS,
        items: items.slice(0, MAX_ITEMS),
      })),
    degradedGroups: [],
    unavailableGroups,
    fallbackUsed: false,
    snapshotVersions: { SPOT: 1 },
    latency: 3,
  };
}

const routes: readonly Route[] = [get('/operations/api/app_search/v1/query', findAll)];

/** Search for symbols, earn products, functions of the app, activities and notices. */
export const search: SandboxFeature = {
  routes,
  scenarios: [
    {
      name: TROUBLE,
      about: 'The search reports that activities and notices are unavailable.',
      begin() {},
    },
    { name: DOWN, about: 'The search fails.', begin() {} },
  ],
};
