export { checkFuturesAccountOpen } from './checkFuturesAccountOpen';
export {
  introduceAfter,
  introduceInTurn,
  mayInterrupt,
  showAtOnce,
  showInTurn,
} from './interruptions';
export { dispatchDeepLink } from './links/dispatchDeepLink';
export {
  activityPageUrl,
  mainSiteBase,
  mobileSiteBase,
  termsPageUrl,
  webLanguageCode,
} from './links/webAddresses';
export { type MainTab, mainLocation, mainTabs } from './mainTabs';
export * from './navigate';
export { type AssetsTab, provideToNavigation, selectAssetsTab } from './ports';
export { pressBack, useLeavePrompt } from './pressBack';
export type { AppLocation, PageArguments, PageExtra } from './routes/routeTable';
export { type FeatureRoutes, installScreens, provideOtherScreens } from './routes/screens';
export { pageStack } from './stack/pageStack';
export { loadTopScreen, startNavigation } from './startNavigation';
export { Gliding } from './view/Gliding';
export { keepFocus } from './view/keepFocus';
export { lazyPart } from './view/lazyPart';
export { usePage } from './view/PageContext';
export { PageStack } from './view/PageStack';
export { ScreenErrorBoundary } from './view/ScreenErrorBoundary';
export { isLocked, useIsLocked } from './view/useIsLocked';
