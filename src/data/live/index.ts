export { afterMessages } from './afterMessages';
export { filledMeanwhile, filledSince } from './filledMeanwhile';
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
export { untilWritten } from './untilWritten';
export { useLiveValue } from './useLiveValue';
