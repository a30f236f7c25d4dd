import type { ServerText } from '../../../http/inLanguage';

export interface MarketTab {
  id: number;
  title: ServerText;
  /**
   * `RULE`: the client builds the list according to `ruleType`. `WATCHLIST`: the user's favourites.
   */
  dataType?: 'RULE' | 'WATCHLIST';
  ruleType?: 'TURNOVER' | 'GAINERS' | 'LOSERS' | 'NEWEST';
  scope?: 'SPOT' | 'FUTURES';
  fixedType?: 'TRADFI' | 'WATCHLIST';
  tradfiCategory?: 'ALL' | 'STOCK' | 'INDEX';
  /**
   * Number of symbols that the exchange lists for the tab, by rank. They are sent without
   * `marketType`, so the client has to determine their market.
   */
  listedCount?: number;
  /** Number of symbols that stay at the top, regardless of how the list is sorted. */
  pinnedCount?: number;
  children?: readonly MarketTab[];
}

const text = (en: string, zh: string): ServerText => ({ en, zh });

const rule = (
  id: number,
  title: ServerText,
  scope: 'SPOT' | 'FUTURES',
  ruleType: NonNullable<MarketTab['ruleType']>,
): MarketTab => ({ id, title, dataType: 'RULE', ruleType, scope });

const watchlist = (id: number, title: ServerText, scope: 'SPOT' | 'FUTURES'): MarketTab => ({
  id,
  title,
  dataType: 'WATCHLIST',
  fixedType: 'WATCHLIST',
  scope,
});

const tradfi = (
  id: number,
  title: ServerText,
  tradfiCategory: NonNullable<MarketTab['tradfiCategory']>,
): MarketTab => ({ id, title, tradfiCategory, fixedType: 'TRADFI', scope: 'FUTURES' });

export const MARKET_TABS: readonly MarketTab[] = [
  {
    ...watchlist(1, text('Favorites', '自选'), 'SPOT'),
    children: [
      watchlist(11, text('Spot', '现货'), 'SPOT'),
      watchlist(12, text('Futures', '合约'), 'FUTURES'),
    ],
  },
  {
    ...rule(2, text('Crypto', '加密货币'), 'SPOT', 'TURNOVER'),
    children: [
      rule(21, text('Spot', '现货'), 'SPOT', 'TURNOVER'),
      rule(22, text('Futures', '合约'), 'FUTURES', 'TURNOVER'),
      rule(23, text('Gainers', '涨幅榜'), 'SPOT', 'GAINERS'),
      rule(24, text('Losers', '跌幅榜'), 'SPOT', 'LOSERS'),
      rule(25, text('New', '新币榜'), 'SPOT', 'NEWEST'),
    ],
  },
  {
    ...tradfi(3, text('TradFi', '传统金融'), 'ALL'),
    children: [
      tradfi(31, text('All', '全部'), 'ALL'),
      tradfi(32, text('Stocks', '股票'), 'STOCK'),
      tradfi(33, text('Indices', '指数'), 'INDEX'),
    ],
  },
];

/**
 * The exchange lists the symbols of some of these tabs. The client builds the lists of the others
 * itself.
 */
export const HOME_TABS: readonly MarketTab[] = [
  watchlist(101, text('Favorites', '自选'), 'SPOT'),
  {
    id: 102,
    title: text('Hot', '热门'),
    children: [
      { id: 121, title: text('Spot', '现货'), pinnedCount: 2 },
      { id: 122, title: text('Futures', '合约'), scope: 'FUTURES', listedCount: 12 },
    ],
  },
  { id: 103, title: text('Gainers', '涨幅榜'), ruleType: 'GAINERS', listedCount: 30 },
  rule(104, text('Losers', '跌幅榜'), 'SPOT', 'LOSERS'),
  tradfi(105, text('TradFi', '传统金融'), 'STOCK'),
];

export const tabById = (id: number): MarketTab | undefined =>
  [...MARKET_TABS, ...HOME_TABS]
    .flatMap((tab) => [tab, ...(tab.children ?? [])])
    .find((tab) => tab.id === id);
