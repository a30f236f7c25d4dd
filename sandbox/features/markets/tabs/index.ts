import type { Exchange } from '../../../Exchange';
import { inLanguage } from '../../../http/inLanguage';
import { badParameter, integerField } from '../../../http/readBody';
import { type Call, get, type Route } from '../../../http/route';
import type { Instrument } from '../../../markets/Instrument';
import type { SandboxFeature } from '../../Feature';
import { HOME_TABS, MARKET_TABS, type MarketTab, tabById } from './tabTable';
import { tradfiBanner } from './tradfiBanner';

/** Number of symbols that are recommended to users without favourites. */
const RECOMMENDED_COUNT = 6;

/**
 * Tabs that are selected at first: "Crypto" on the market page, "Hot" on the home page. Not the
 * favourites, which are empty for users who aren't signed in.
 */
const DEFAULT_TAB_IDS = [2, 102];

/**
 * For Russian, the exchange sends the titles of the top-level tabs in English, except for the
 * favourites. The client translates them itself.
 */
const titleOf = (call: Call, { title, dataType }: MarketTab, parent?: MarketTab) =>
  /^ru/.test(String(call.headers.language)) && !parent && dataType !== 'WATCHLIST'
    ? title.en
    : inLanguage(call, title);

function tabRecord(call: Call, tab: MarketTab, index: number, parent?: MarketTab): object {
  return {
    id: tab.id,
    parentId: parent?.id ?? 0,
    tabLevel: parent ? 2 : 1,
    title: titleOf(call, tab, parent),
    dataType: tab.dataType ?? '',
    ruleType: tab.ruleType ?? '',
    scope: tab.scope ?? 'ALL',
    quoteCoin: 'ALL',
    coinTags: '',
    showCount: 0,
    sort: index + 1,
    isDefault: (parent ? index === 0 : DEFAULT_TAB_IDS.includes(tab.id)) ? 1 : 0,
    fixedType: tab.fixedType ?? '',
    tradfiCategory: tab.tradfiCategory ?? '',
    loginTip: inLanguage(call, { en: 'Sign in to see your favorites', zh: '登录后查看自选' }),
    emptyTip: inLanguage(call, { en: 'Nothing here yet', zh: '暂无数据' }),
    ...(tab.fixedType === 'TRADFI' && !parent && { tradfiConfig: tradfiConfig(call) }),
    children: (tab.children ?? []).map((child, index) => tabRecord(call, child, index, tab)),
  };
}

const tradfiConfig = (call: Call) => ({
  statusEnabled: 1,
  showBreadth: 1,
  showTurnover: 1,
  gainersEnabled: 1,
  gainersRule: 'GAINERS',
  gainersCount: 5,
  gainersSource: 'ALL',
  showSpark: 1,
  gainersTitle: inLanguage(call, { en: 'Top movers', zh: '领涨榜' }),
  preOpenTip: inLanguage(call, { en: 'Opens soon', zh: '即将开盘' }),
});

const instrumentsOf = ({ markets }: Exchange, { scope }: MarketTab) =>
  markets.all(scope === 'FUTURES' ? 'futures' : 'spot');

/**
 * Returns the symbols that the exchange lists for a tab. Most tabs have none: the client builds
 * their lists itself.
 */
function symbolsOf({ exchange }: Call, tab: MarketTab): Instrument[] {
  const { markets } = exchange;
  const category = tab.tradfiCategory?.toLowerCase();
  if (category) {
    const tags = category === 'all' ? ['stock', 'index'] : [category];
    return markets.all('futures').filter((contract) => tags.includes(contract.coin.tag));
  }
  const isHomeTab = HOME_TABS.includes(tab);
  const defaultCount = tab.dataType === 'WATCHLIST' && !isHomeTab ? RECOMMENDED_COUNT : 0;
  return instrumentsOf(exchange, tab).slice(0, tab.listedCount ?? defaultCount);
}

const tabSymbols = (parameter: 'tabId' | 'tagId') => (call: Call) => {
  const tab = tabById(integerField(call.query, parameter));
  if (!tab) throw badParameter(parameter);
  const recordOf = (instrument: Instrument, index: number) => ({
    id: index + 1,
    tabId: tab.id,
    symbolType: tab.fixedType ?? 'SYMBOL',
    symbol: `${instrument.coin.name}-${instrument.quote}`,
    marketType: tab.listedCount ? '' : instrument.market.toUpperCase(),
    badge: '',
    sort: index + 1,
    displayName: tab.tradfiCategory ? instrument.coin.fullName : '',
  });
  return {
    tabId: tab.id,
    pinnedSymbolList: instrumentsOf(call.exchange, tab)
      .slice(0, tab.pinnedCount ?? 0)
      .map(recordOf),
    excludedSymbolList: [],
    symbolList: symbolsOf(call, tab).map(recordOf),
  };
};

/** Tabs of the market page and the home page, with their symbols. */
const routes: readonly Route[] = [
  get('/spot/api/index-market/tabs', (call) =>
    MARKET_TABS.map((tab, index) => tabRecord(call, tab, index)),
  ),
  get('/spot/api/index-market/symbols', tabSymbols('tabId')),
  get('/spot/api/home-market/list', (call) =>
    HOME_TABS.map((tab, index) => tabRecord(call, tab, index)),
  ),
  get('/spot/api/home-market/symbols', tabSymbols('tagId')),
  get('/spot/api/index-market/tradfi/banner', tradfiBanner),
];

export const marketTabs: SandboxFeature = { routes };
