export type { Action } from './Action';
export { hasLeft, isFreeOrTell, tellAwaited } from './awaited';
export {
  comparedText,
  isMadeIn,
  type LookUp,
  lookUp,
  lookUpAgain,
  mayBeBefore,
  provideLookUps,
  type Seen,
  SHORT_PATIENCE_MS,
} from './lookUp';
export type { Outcome, Refusal } from './outcome';
export { resumeSending } from './resumeSending';
export { sendOnce } from './sendOnce';
export { DECIDING_MS, sinceTap, TOO_LATE_MS } from './sinceTap';
export { tellUnknown } from './tellLater';
export { titleWith } from './titleWith';
export { isUnderWay, useIsAnyUnderWay, useIsSending, useSendingPhase, whenFree } from './turns';
