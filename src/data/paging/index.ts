export { findRecords } from './findRecords';
export { isAtRest, isLoadingMore } from './isAtRest';
export type { PagedQuery } from './pagedQuery';
export {
  everyRecord,
  fetchRecords,
  listOrNone,
  type RecordSource,
  recordPages,
} from './recordPages';
export { useDatedFilter } from './useDatedFilter';
export { useLivePagedList } from './useLivePagedList';
export { isNone } from './useOpened';
export { type PagedList, usePagedList, usePagedTotal } from './usePagedList';
