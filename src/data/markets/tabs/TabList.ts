import { type MarketSort, type MarketType, marketListKey } from '@/data/markets';
import type { MarketTab } from './MarketTab';

/** The pages that have market tabs, set up apart from each other. */
export type TabsPage = 'market' | 'home';

/** What one page of the market screen shows: a tab, with what it leaves open taken from the tab above it. */
export interface TabList
  extends Omit<MarketTab, 'children' | 'tradfiConfig' | 'sort' | 'isDefault'> {
  /** Each page has tabs of its own, numbered apart. */
  readonly page: TabsPage;
}

/** For a tab with none below it, `child` is the tab itself. */
export const tabListOf = (parent: MarketTab, child: MarketTab = parent): TabList => ({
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

export const isTradfiList = ({ fixedType }: Pick<TabList, 'fixedType'>) => fixedType === 'TRADFI';

/** Shows the user's own favourites. */
export const isWatchlist = (list: Pick<TabList, 'dataType' | 'fixedType'>) =>
  !isTradfiList(list) && [list.dataType, list.fixedType].includes('WATCHLIST');

/**
 * The home page shows the first ten of each list, whatever the market page does. What lies below the favourites are
 * favourites there, whatever it says of itself.
 */
export const homeListOf = (parent: MarketTab, child?: MarketTab): TabList => ({
  ...tabListOf(parent, child),
  ...(isWatchlist(parent) && { dataType: 'WATCHLIST' }),
  page: 'home',
  showCount: 10,
});

/** Shows everything on its markets, ranked by its rule, unless the exchange names symbols for it. */
export const isRuleList = (list: TabList) =>
  !isTradfiList(list) &&
  (list.dataType === 'RULE' || (list.dataType === '' && list.ruleType !== ''));

/** On the home page a rule also ranks what the exchange names. */
export const hasRule = (list: TabList) => list.page === 'home' || isRuleList(list);

export const marketsOf = ({ scope }: TabList): readonly MarketType[] => {
  if (scope === 'SPOT') return ['spot'];
  return scope === 'FUTURES' || scope === 'FOLLOW' ? ['future'] : ['spot', 'future'];
};

/** For `useMarketSort` and `chooseMarketSort`. */
export const tabListKey = ({ page, id, scope }: TabList) =>
  marketListKey({
    market: scope === 'SPOT' ? 'spot' : 'future',
    base: `${page === 'home' ? 'HOME' : 'INDEX'}_TAB_${id}`,
  });

export const usualSort = (list: TabList): MarketSort =>
  list.page === 'market' && isTradfiList(list) && list.tradfiCategory === 'ALL'
    ? 'Vol_Descending'
    : 'Normal';
