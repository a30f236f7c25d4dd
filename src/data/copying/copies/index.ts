export type { CopySettings } from './CopySettings';
export {
  closeCopyPositionAction,
  copyActionKey,
  endCopyAction,
  endCopyKey,
  moveCopyMoneyAction,
  startCopyAction,
  updateCopyAction,
} from './changeCopies';
export type { AmountChange, CopyTerms } from './copies.lookUp';
export { copyDetailsQuery, copySettingsQuery, fetchCopySettings } from './copyDetailsQuery';
export { closedCopyPositionsQuery } from './copyHistory';
export { copyLimitsQuery } from './copyLimitsQuery';
export { fetchCopyPositions, hasNoOpenPositions, marginAccountOf } from './copyPositions';
export {
  type CapitalFlowEntry,
  type CopyResultQuery,
  type CopySummary,
  capitalFlowQuery,
  copyResultQuery,
  copyStartTimeQuery,
  currentCopiesQuery,
  endedCopiesQuery,
  endedCopiesResultQuery,
} from './copyRecords';
export { copyStateQuery, useCopyState } from './copyStateQuery';
export { useLiveCopies } from './useLiveCopies';
