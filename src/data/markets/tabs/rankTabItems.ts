import { findSymbol, type MarketSort, rankBy, rankByColumn } from '@/data/markets';
import { isRankedByRule, isTradfiList, type TabListConfig } from './TabListConfig';
import type { TabItem, TabItems } from './tabItems';

const SORTS_BY_RULE: Record<string, MarketSort> = {
  TURNOVER: 'Vol_Descending',
  GAINERS: 'Rise_Descending',
  LOSERS: 'Rise_Ascending',
};

const openTimeOf = ({ market, symbol }: TabItem) => findSymbol(market, symbol)?.openTime ?? 0;

function rankByRule({ ruleType }: TabListConfig, items: readonly TabItem[]): readonly TabItem[] {
  if (ruleType === 'NEWEST') return rankBy(items, openTimeOf, 'Descending');
  return rankByColumn(items, SORTS_BY_RULE[ruleType] ?? 'Normal');
}

/** Returns the rows of a tab, sorted by the current prices. */
export function rankTabItems(
  list: TabListConfig,
  { pinned, others }: TabItems,
  sort: MarketSort,
): readonly TabItem[] {
  const followsRule = sort === 'Normal' && isRankedByRule(list);
  const ranked = followsRule ? rankByRule(list, others) : rankByColumn(others, sort);
  const items = [...rankByColumn(pinned, sort), ...ranked];
  const maxCount = Number(list.showCount);
  const showsAll = maxCount <= 0 || (isTradfiList(list) && list.page === 'market');
  return showsAll ? items : items.slice(0, maxCount);
}
