export type { PagedQuery } from './pagedQuery';
export { everyRecord, fetchRecords, type RecordSource, recordPages } from './recordPages';
export { useDatedFilter } from './useDatedFilter';
export { useLivePagedList } from './useLivePagedList';
export { type PagedList, usePagedList, usePagedTotal } from './usePagedList';
