export { hasPassedIdentity, identityRecordsQuery } from './identityRecords';
