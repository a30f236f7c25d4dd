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
export { copyDetails } from './copyDetails';
export { copyHistoryPositions } from './copyHistory';
export { askCopyPositions, marginAccountOf } from './copyPositions';
export {
  type CapitalFlowEntry,
  type CopySummary,
  capitalFlow,
  copyResult,
  currentCopies,
  historyCopies,
} from './copyRecords';
export { useLiveCopies } from './useLiveCopies';
