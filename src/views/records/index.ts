export { RecordFrame, RecordHostContext } from './RecordFrame';
export {
  RECORD_GROUPS,
  RECORD_KINDS,
  type RecordGroup,
  type RecordKind,
} from './recordKinds';
export {
  hasRecordPage,
  loadRecordPage,
  provideRecordPages,
  type RecordPages,
} from './recordPages';
