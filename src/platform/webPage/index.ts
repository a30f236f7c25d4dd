export { deleteSiteData } from './deleteSiteData';
export { canOpenInApp, exchangeOrigins, isExchangePage, originOf } from './exchangePages';
export { CHART_PAGE } from './framedPages';
export { openWebPage } from './openWebPage';
export type {
  PageCall,
  PageFailure,
  ThirdPartyVisit,
  WebPageEvents,
  WebPageView,
} from './WebPageView';
