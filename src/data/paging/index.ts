export { canAutoReload, isLoadingMore } from './canAutoReload';
export { findRecords } from './findRecords';
export type { PagedQuery } from './pagedQuery';
export {
  everyRecord,
  fetchRecords,
  listOrEmpty,
  pagedRecordsQuery,
  type RecordSource,
} from './pagedRecordsQuery';
export { useDateRangeFilter } from './useDateRangeFilter';
export { useLivePagedList } from './useLivePagedList';
export { type PagedList, usePagedList, usePagedTotal } from './usePagedList';
export { isListEmpty } from './useResetOnReopen';
