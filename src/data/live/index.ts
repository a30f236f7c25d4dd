export { afterMessages } from './afterMessages';
export { filledMeanwhile, filledSince, mayBeWritten } from './filledMeanwhile';
export { isStillWaiting } from './isStillWaiting';
export { LiveStore } from './LiveStore';
export {
  BEING_CANCELLED,
  CANCELLED,
  ENDED_EARLY,
  endingText,
  fateOf,
  type OrderFate,
  type OrderNews,
  orderNews,
} from './orderNews';
export { orderText } from './orderText';
export { privateList, usePolledLists } from './privateList';
export { useLiveValue } from './useLiveValue';
