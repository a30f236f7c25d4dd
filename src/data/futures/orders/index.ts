export {
  activeBonusQuery,
  bonusRefetchInterval,
  feeCouponQuery,
  isBonusExpired,
} from './bonus/activeBonus';
export {
  availableToOpen,
  type BonusFunds,
  canBonusPayFor,
  feePaidBy,
  marginSourceOf,
  type OrderCost,
  orderFunds,
  paymentWithBonus,
  spendableAmount,
  usableBonus,
  usesBonus,
} from './bonus/orderFunds';
export { cancelAllFuturesOrdersAction, cancelFuturesOrderAction } from './cancelOrderActions';
export { changeFuturesOrderAction, changeOrderKey } from './changeFuturesOrderAction';
export {
  closeAllPositionsAction,
  closePositionAction,
  closePositionKey,
} from './closePositionActions';
export {
  type AttachedTpSl,
  type FuturesOrder,
  type FuturesOrderBase,
  OrderStatus,
  OrderTypeCode,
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
export { fetchFilledOrder } from './fetchFilledOrder';
export {
  type EndedTriggerOrder,
  futuresOrderHistoryQuery,
  TriggerStatus,
  triggerOrderHistoryQuery,
} from './futuresOrderHistoryQuery';
export { watchFuturesOrder } from './futuresOrderWatcher';
export type { OrderChange } from './OrderChange';
export {
  countFuturesOrders,
  fetchHasOpenPositionsOrOrders,
  hasOpenFuturesOrders,
  loadedFuturesOrders,
  reloadFuturesOrders,
  useFuturesOrdersRetry,
  useFuturesTriggerOrders,
  useLiveFuturesOrders,
  useOpenFuturesOrders,
} from './openOrders';
export { placeFuturesOrderAction } from './placeFuturesOrderAction';
export { watchPlannedOrder } from './plannedTrigger';
export {
  addOrderTargetsAction,
  orderTargetKeys,
  removeOrderTargetsAction,
  setTargetsAction,
  setTrailingStopAction,
  type Target,
  type TargetKind,
  type TrailingStop,
  targetChanges,
} from './targetActions';
export { useReloadFuturesTrading } from './useReloadFuturesTrading';
