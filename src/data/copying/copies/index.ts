export type { CopySettings } from './CopySettings';
export {
  changingTerms,
  closingCopied,
  copyKey,
  endingCopy,
  movingCopyMoney,
  startingCopy,
} from './changeCopies';
export type { AmountChange, CopyTerms } from './copies.lookUp';
export { copyDetails, copySettings } from './copyDetails';
export { copyHistoryPositions } from './copyHistory';
export { askCopyPositions, holdsNothing, marginAccountOf } from './copyPositions';
export {
  type CapitalFlowEntry,
  type CopySummary,
  capitalFlow,
  copyResult,
  currentCopies,
  historyCopies,
} from './copyRecords';
export { useLiveCopies } from './useLiveCopies';
