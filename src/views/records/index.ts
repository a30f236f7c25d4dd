export { RecordFrame, RecordHostContext } from './RecordFrame';
export { RecordList } from './RecordList';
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
