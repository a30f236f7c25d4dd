export { activeBonusQuery } from './bonus/activeBonus';
export { cancellingAll, cancellingOf } from './cancelOrders';
export {
  type AttachedTpSl,
  type FuturesOrder,
  type FuturesOrderBase,
  OrderCode,
  OrderStatus,
} from './FuturesOrder';
export { type FuturesOrderRequest, type MarginSource, orderBody } from './FuturesOrderRequest';
export {
  type FuturesTriggerOrder,
  isPlanned,
  isTarget,
  TriggerKind,
} from './FuturesTriggerOrder';
export {
  hasOpenFuturesOrders,
  useFuturesTriggerOrders,
  useLiveFuturesOrders,
  useOpenFuturesOrders,
} from './openOrders';
export { fetchFuturesOrderHistory } from './orderHistory';
export { placingOf } from './placeOrder';
export { useReloadFuturesTrading } from './useReloadFuturesTrading';
