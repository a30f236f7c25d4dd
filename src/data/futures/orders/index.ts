export { activeBonusQuery, feeCouponQuery, hasEnded, untilEnd } from './bonus/activeBonus';
export {
  availableFor,
  feePaidBy,
  marginSourceOf,
  type OrderCost,
  type OrderFunds,
  orderFunds,
  paymentWithBonus,
  paysFor,
  spendable,
  usableBonus,
  usesBonus,
} from './bonus/orderFunds';
export { cancellingAll, cancellingOf } from './cancelOrders';
export { changeKey, changingOf } from './changeOrder';
export { closingAllOf, closingKey, closingOf } from './closing';
export {
  type AttachedTpSl,
  type FuturesOrder,
  type FuturesOrderBase,
  OrderCode,
  OrderStatus,
  readFuturesOrder,
} from './FuturesOrder';
export { type FuturesOrderRequest, opensPosition, orderBody } from './FuturesOrderRequest';
export {
  type FuturesTriggerOrder,
  isPlanned,
  isTarget,
  isTargetOf,
  isTriggerOrder,
  readFuturesTriggerOrder,
  TriggerKind,
} from './FuturesTriggerOrder';
export { filledOrder } from './filledOrder';
export { futuresOrderNews } from './news';
export type { OrderChange } from './OrderChange';
export {
  countFuturesOrders,
  findsFuturesInUse,
  hasOpenFuturesOrders,
  openFuturesOrders,
  reloadFuturesOrders,
  useFailedFuturesOrders,
  useFuturesTriggerOrders,
  useLiveFuturesOrders,
  useOpenFuturesOrders,
} from './openOrders';
export {
  type EndedTriggerOrder,
  orderHistory,
  TriggerStatus,
  triggerOrderHistory,
} from './orderHistory';
export { placingOf } from './placingOf';
export { plannedNews } from './plannedWay';
export {
  attachingTargets,
  detachingTargets,
  orderTargetKeys,
  settingTargets,
  settingTrailingStop,
  type Target,
  type TargetKind,
  type TrailingStop,
  targetChanges,
} from './targets';
export { useReloadFuturesTrading } from './useReloadFuturesTrading';
