export { coalesceReloads } from './coalesceReloads';
export { filledMeanwhileText, filledSince } from './filledMeanwhileText';
export { isAnyOrderOpen } from './isAnyOrderOpen';
export { LiveStore } from './LiveStore';
export { orderText } from './orderText';
export { pollUntilRecorded } from './pollUntilRecorded';
export { privateList, usePolledLists } from './privateList';
export { useLiveValue } from './useLiveValue';
export {
  CANCELLED_STATUSES,
  CANCELLING_STATUS,
  ENDED_EARLY_STATUSES,
  type NewOrderState,
  type NewOrderWatcher,
  newOrderStateOf,
  newOrderStateText,
  watchNewOrder,
} from './watchNewOrder';
