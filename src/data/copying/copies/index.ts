export type { CopySettings } from './CopySettings';
export { closedCopyPositionsQuery } from './closedCopyPositionsQuery';
export type { AmountChange, CopyTerms } from './copies.lookUp';
export {
  closeCopyPositionAction,
  copyActionKey,
  endCopyAction,
  endCopyKey,
  moveCopyMoneyAction,
  startCopyAction,
  updateCopyAction,
} from './copyActions';
export { copyDetailsQuery, copySettingsQuery, fetchCopySettings } from './copyDetailsQuery';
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
