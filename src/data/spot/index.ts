export { followSpotAccount, useLiveSpotAccount, useReloadSpotAccount } from './liveAccount';
export { marketOrderNews } from './marketOrderNews';
export { openOrders, useFailedSpotOrders, useOpenSpotOrders } from './openOrders';
export {
  allOpenOrders,
  fetchOpenOrders,
  fetchOrderHistory,
  fillList,
  findInHistory,
  type OrderHistoryFilter,
  openOrderList,
  orderHistoryList,
  usualHistoryFilter,
} from './orderLists';
export type { SpotFill } from './SpotFill';
export { LIMIT_ORDER, type SpotOrder } from './SpotOrder';
export {
  chooseSpotSymbol,
  currentSpotSymbol,
  onSpotSymbolChange,
  useSpotSymbol,
} from './tradedSymbol';
