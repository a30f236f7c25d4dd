export { findSelectedTab, type MarketTab, type TradfiBoardConfig, toTabOptions } from './MarketTab';
export { tradfiBannerQuery, useMarketTabs } from './queries';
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
export { type TabListState, useTabList } from './useTabList';
