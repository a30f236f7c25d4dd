export { checkFuturesAccountOpen } from './checkFuturesAccountOpen';
export { dispatchDeepLink } from './links/dispatchDeepLink';
export {
  activityPageUrl,
  mainSiteBase,
  mobileSiteBase,
  termsPageUrl,
  webLanguageCode,
} from './links/siteUrls';
export { type MainTab, mainLocation, mainTabs } from './mainTabs';
export * from './navigate';
export { type AssetsTab, provideToNavigation, selectAssetsTab } from './ports';
export { pressBack, useAppExitPrompt } from './pressBack';
export {
  canShowPrompt,
  delayIntroductions,
  queueIntroduction,
  queuePrompt,
  showBeforePrompts,
} from './promptQueue';
export type { AppLocation, PageExtra, ScreenProps } from './routes/routeTable';
export { type FeatureRoutes, installScreens, provideOtherScreens } from './routes/screens';
export { pageStack } from './stack/pageStack';
export { loadTopScreen, startNavigation } from './startNavigation';
export { lazyPart } from './view/lazyPart';
export { usePage } from './view/PageContext';
export { PageStack } from './view/PageStack';
export { restoreLostFocus } from './view/restoreLostFocus';
export { ScreenErrorBoundary } from './view/ScreenErrorBoundary';
export { SharedElement } from './view/SharedElement';
export { isLocked, useIsLocked } from './view/useIsLocked';
