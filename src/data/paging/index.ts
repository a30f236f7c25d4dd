export { numberedPage, type Page } from './Page';
export { pagedQuery } from './pagedQuery';
export { type PagedList, usePagedList } from './usePagedList';
