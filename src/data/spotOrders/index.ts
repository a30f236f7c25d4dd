export type { SpotFormKind, SpotOrderUnit } from './form/SpotOrderForm';
export {
  chooseSpotOrderUnit,
  chooseSpotSide,
  chooseSpotSymbol,
  fillOrderPrice,
} from './form/spotOrderForms';
export { currentSpotSymbol, useSpotSymbol } from './form/tradedSymbol';
export { type SpotOrderFormView, useSpotOrderForm } from './form/useSpotOrderForm';
export {
  allOpenOrders,
  type OpenOrderFilter,
  type OrderHistoryFilter,
  type OrderSideFilter,
  type OrderStatusFilter,
  type OrderTypeFilter,
  usualHistoryFilter,
} from './lists/filters';
export { fillList, openOrderList, orderHistoryList } from './lists/orderLists';
export { useOpenSpotOrders } from './orders/openOrders';
export type { SpotFill } from './orders/SpotFill';
export { LIMIT_ORDER, type SpotOrder } from './orders/SpotOrder';
export { useCancelOrders } from './orders/useCancelOrders';
export { usePlaceSpotOrder } from './placement/usePlaceSpotOrder';
export { useLiveSpotAccount } from './useLiveSpotAccount';
