export { forgetSite } from './forgetSite';
export { CHART_PAGE } from './framedPages';
export { openWebPage } from './openWebPage';
export { isOwnPage, opensInApp, originOf, ownOrigins } from './ownPages';
export type { PageCall, PageFailure, Visit, WebPageEvents, WebPageView } from './WebPageView';
