export type { Action } from './Action';
export { hasLeft, isFreeOrTell, tellAwaited } from './awaited';
export { isUnopposedOrTell } from './isUnopposedOrTell';
export { isUnderWay, useIsAnyUnderWay, useIsSending, useSendingPhase, whenFree } from './lanes';
export {
  comparedText,
  isMadeIn,
  type LookUp,
  lookUp,
  lookUpAgain,
  mayBeBefore,
  provideLookUps,
  type Seen,
} from './lookUp';
export { isUnsent, type Outcome, type Refusal } from './outcome';
export { resumeSending } from './resume';
export { sayTo } from './sayTo';
export { sendOnce } from './sendOnce';
export { DECIDING_MS, sinceTap, TAP_COUNTS_MS, tapTime } from './sinceTap';
export { tellUnknown, whyDropped } from './tellElsewhere';
export { nameOutcome, titleWith } from './titleWith';
