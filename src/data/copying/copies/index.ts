export type { CopySettings } from './CopySettings';
export { copyDetails } from './copyDetails';
export { askCopyPositions, copyHistoryPositions, marginAccountOf } from './copyPositions';
export {
  type CapitalFlowEntry,
  type CopySummary,
  capitalFlow,
  copyResult,
  currentCopies,
  historyCopies,
} from './copyRecords';
