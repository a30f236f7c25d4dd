export { startNetworkMonitor } from './networkMonitor';
export { hasNetwork, networkStatus, onNetworkStatus, useIsOnline } from './networkStatus';
export { detectUnsentRequest } from './unsentRequest';
