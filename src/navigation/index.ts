export * from './navigate';
export { type NavigationPorts, provideToNavigation } from './ports';
export { pressBack } from './pressBack';
export type { AppLocation, PageArguments, PageExtra, RoutePath } from './routes/routeTable';
export { type FeatureRoutes, installScreens } from './routes/screens';
export { startNavigation } from './startNavigation';
export { usePage } from './view/PageContext';
export { PageStack } from './view/PageStack';
