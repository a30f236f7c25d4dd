export { type IdentityData, loadIdentityData, storeIdentityData } from './identityData';
export {
  basicLevelOf,
  fetchIdentityRecords,
  hasPassedIdentity,
  IDENTITY_STATUS,
  type IdentityRecord,
  identityRecordsQuery,
} from './identityRecords';
