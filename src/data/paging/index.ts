export { numberedPage, type Page, pagedQuery, readPage } from './pagedQuery';
export { useDatedFilter } from './useDatedFilter';
export { useLivePagedList } from './useLivePagedList';
export { type PagedList, usePagedList } from './usePagedList';
