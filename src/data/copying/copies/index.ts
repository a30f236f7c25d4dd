export type { CopySettings } from './CopySettings';
export {
  changingTerms,
  closingCopied,
  copyKey,
  endingCopy,
  endingKey,
  movingCopyMoney,
  startingCopy,
} from './changeCopies';
export type { AmountChange, CopyTerms } from './copies.lookUp';
export { askCopySettings, copyDetails, copySettings } from './copyDetails';
export { copyHistoryPositions } from './copyHistory';
export { copyLimits } from './copyLimits';
export { askCopyPositions, holdsNothing, marginAccountOf } from './copyPositions';
export {
  type CapitalFlowEntry,
  type CopyResultQuery,
  type CopySummary,
  capitalFlow,
  copyResult,
  currentCopies,
  endedResult,
  historyCopies,
  presentCopyBegan,
} from './copyRecords';
export { copyState, useCopyState } from './copyState';
export { useLiveCopies } from './useLiveCopies';
