export {
  basicLevelOf,
  fetchIdentityRecords,
  hasPassedIdentity,
  IDENTITY_STATUS,
  type IdentityRecord,
  identityRecordsQuery,
} from './identityRecords';
export { keepPapers, keptPapers, type Papers } from './papers';
