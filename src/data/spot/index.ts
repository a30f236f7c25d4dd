export { followSpotAccount, useLiveSpotAccount, useReloadSpotAccount } from './liveAccount';
export { openOrders, useOpenSpotOrders, useSpotOrdersRetry } from './openOrders';
export {
  defaultOpenOrderFilter,
  defaultOrderHistoryFilter,
  fetchOpenOrders,
  fetchOrderHistory,
  findInHistory,
  type OrderHistoryFilter,
  openSpotOrdersQuery,
  spotFillsQuery,
  spotOrderHistoryQuery,
} from './orderLists';
export type { SpotFill } from './SpotFill';
export { LIMIT_ORDER, type SpotOrder } from './SpotOrder';
export {
  currentSpotSymbol,
  onSpotSymbolChange,
  selectSpotSymbol,
  useSpotSymbol,
} from './tradedSymbol';
export { watchMarketOrder } from './watchMarketOrder';
