export { CHART_PAGE } from './chartPage';
export { openWebPage } from './openWebPage';
export { isOwnPage, opensInApp, originOf, ownOrigins } from './ownPages';
export type { PageCall, PageFailure, Visit, WebPageEvents, WebPageView } from './WebPageView';
