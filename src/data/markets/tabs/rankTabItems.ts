import { findSymbol, type MarketSort, rankBy, rankByColumn } from '@/data/markets';
import { hasRule, isTradfiList, type TabList } from './TabList';
import type { TabItem, TabItems } from './tabItems';

const RULES: Record<string, MarketSort> = {
  TURNOVER: 'Vol_Descending',
  GAINERS: 'Rise_Descending',
  LOSERS: 'Rise_Ascending',
};

const openTimeOf = ({ market, symbol }: TabItem) => findSymbol(market, symbol)?.openTime ?? 0;

function rankByRule({ ruleType }: TabList, items: readonly TabItem[]): readonly TabItem[] {
  if (ruleType === 'NEWEST') return rankBy(items, openTimeOf, 'Descending');
  return rankByColumn(items, RULES[ruleType] ?? 'Normal');
}

/** The rows of a tab as the prices stand now. */
export function rankTabItems(
  list: TabList,
  { pinned, others }: TabItems,
  sort: MarketSort,
): readonly TabItem[] {
  const followsRule = sort === 'Normal' && hasRule(list);
  const ranked = followsRule ? rankByRule(list, others) : rankByColumn(others, sort);
  const items = [...rankByColumn(pinned, sort), ...ranked];
  const most = Number(list.showCount);
  const showsAll = most <= 0 || (isTradfiList(list) && list.page === 'market');
  return showsAll ? items : items.slice(0, most);
}
