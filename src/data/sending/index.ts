export type { Action } from './Action';
export { canSendOrNotify, mayHaveSucceeded, showBlockingAction } from './blockingActions';
export {
  comparedText,
  defineLookUp,
  isCreatedWithin,
  type LookUp,
  type LookUpResult,
  mayPredateTap,
  restoreLookUp,
  setLookUpLoader,
} from './defineLookUp';
export { isUnsent, type Outcome, type Refusal } from './outcome';
export { passesCheckOrNotify } from './passesCheckOrNotify';
export {
  isActionPending,
  untilNotPending,
  useIsAnyPending,
  useIsSending,
  useSendingPhase,
} from './pendingActions';
export { startOutcomeRecovery } from './recoverOutcome';
export { sendOnce } from './sendOnce';
export { showMessageTo } from './showMessageTo';
export { droppedReasonText, showUnknownOutcome } from './showOutcomeElsewhere';
export {
  MAX_TAP_AGE_MS,
  SLOW_CHECK_LIMIT_MS,
  startTapStopwatch,
  tapTime,
} from './startTapStopwatch';
export { joinTitleAndText, titleWith } from './titleWith';
