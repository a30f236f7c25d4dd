export type { Page } from './pagedQuery';
export { fetchRecords, type RecordSource, recordPages } from './recordPages';
export { useDatedFilter } from './useDatedFilter';
export { useLivePagedList } from './useLivePagedList';
export { type PagedList, usePagedList } from './usePagedList';
