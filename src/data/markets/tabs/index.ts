export { type MarketTab, type TradfiBoardConfig, tabLabels, tabShown } from './MarketTab';
export { tradfiBannerQuery, useMarketTabs } from './queries';
export {
  homeListOf,
  isTradfiList,
  isWatchlist,
  type TabList,
  tabListKey,
  tabListOf,
  usualSort,
} from './TabList';
export type { TradfiBanner } from './TradfiBanner';
export { itemKey, type TabItem } from './tabItems';
export { type TabListState, useTabList } from './useTabList';
