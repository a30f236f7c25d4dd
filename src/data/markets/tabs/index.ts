export { findSelectedTab, type MarketTab, type TradfiBoardConfig, toTabOptions } from './MarketTab';
export {
  defaultTabSort,
  isTradfiList,
  isWatchlist,
  type TabListConfig,
  tabListKey,
  toHomeListConfig,
  toTabListConfig,
} from './TabListConfig';
export type { TradfiBanner } from './TradfiBanner';
export { itemKey, type TabItem } from './tabItems';
export { tradfiBannerQuery, useMarketTabs } from './tabQueries';
export { type TabListState, useTabList } from './useTabList';
