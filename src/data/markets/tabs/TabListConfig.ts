import { type MarketSort, type MarketType, marketListKey } from '@/data/markets';
import type { MarketTab } from './MarketTab';

/** Pages with market tabs. The exchange configures them separately. */
export type TabsPage = 'market' | 'home';

/** List of symbols on a tab. Settings that the tab leaves empty come from its parent tab. */
export interface TabListConfig
  extends Omit<MarketTab, 'children' | 'tradfiConfig' | 'sort' | 'isDefault'> {
  /** Tab IDs are unique only within a page. */
  readonly page: TabsPage;
}

/** For a tab without children, `child` is the tab itself. */
export const toTabListConfig = (parent: MarketTab, child: MarketTab = parent): TabListConfig => ({
  page: 'market',
  id: child.id,
  showCount: child.showCount ?? parent.showCount,
  title: child.title || parent.title,
  scope: child.scope || parent.scope,
  dataType: child.dataType || parent.dataType,
  fixedType: parent.fixedType === 'TRADFI' ? 'TRADFI' : child.fixedType || parent.fixedType,
  ruleType: child.ruleType || parent.ruleType,
  quoteCoin: child.quoteCoin || parent.quoteCoin,
  tradfiCategory: child.tradfiCategory || parent.tradfiCategory,
  loginTip: child.loginTip || parent.loginTip,
  emptyTip: child.emptyTip || parent.emptyTip,
});

export const isTradfiList = ({ fixedType }: Pick<TabListConfig, 'fixedType'>) =>
  fixedType === 'TRADFI';

/** Returns whether the list shows the user's favourites. */
export const isWatchlist = (list: Pick<TabListConfig, 'dataType' | 'fixedType'>) =>
  !isTradfiList(list) && [list.dataType, list.fixedType].includes('WATCHLIST');

/**
 * The home page shows ten symbols of each list, whatever the market page shows. Children of a
 * favourites tab always show favourites there, even if their own `dataType` differs.
 */
export const toHomeListConfig = (parent: MarketTab, child?: MarketTab): TabListConfig => ({
  ...toTabListConfig(parent, child),
  ...(isWatchlist(parent) && { dataType: 'WATCHLIST' }),
  page: 'home',
  showCount: 10,
});

/**
 * Returns whether the list shows all symbols of its markets, ranked by its rule, unless the
 * exchange names symbols for it.
 */
export const isRuleList = (list: TabListConfig) =>
  !isTradfiList(list) &&
  (list.dataType === 'RULE' || (list.dataType === '' && list.ruleType !== ''));

/**
 * Returns whether the list is ranked by its rule. On the home page, that includes symbols that the
 * exchange names.
 */
export const isRankedByRule = (list: TabListConfig) => list.page === 'home' || isRuleList(list);

export const marketsOf = ({ scope }: TabListConfig): readonly MarketType[] => {
  if (scope === 'SPOT') return ['spot'];
  return scope === 'FUTURES' || scope === 'FOLLOW' ? ['future'] : ['spot', 'future'];
};

/** Returns the key for `useMarketSort` and `setMarketSort`. */
export const tabListKey = ({ page, id, scope }: TabListConfig) =>
  marketListKey({
    market: scope === 'SPOT' ? 'spot' : 'future',
    // The tab takes the place of the traded coin in the key.
    base: `${page === 'home' ? 'HOME' : 'INDEX'}_TAB_${id}`,
  });

export const defaultTabSort = (list: TabListConfig): MarketSort =>
  list.page === 'market' && isTradfiList(list) && list.tradfiCategory === 'ALL'
    ? 'Vol_Descending'
    : 'Normal';
