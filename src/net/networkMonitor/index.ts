export { detectUnsentRequest } from './detectUnsentRequest';
export { startNetworkMonitor } from './networkMonitor';
export { hasNetwork, networkStatus, onNetworkStatus, useIsOnline } from './networkStatus';
