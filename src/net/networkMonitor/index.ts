export { startNetworkMonitor } from './networkMonitor';
export { hasNetwork, networkStatus, onNetworkStatus, useIsOnline } from './networkStatus';
export { watchLeaving } from './neverLeft';
