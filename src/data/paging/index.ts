export { numberedPage, type Page, pagedQuery } from './pagedQuery';
export { type PagedList, usePagedList } from './usePagedList';
