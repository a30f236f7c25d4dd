export {
  hasNetwork,
  type NetworkStatus,
  networkStatus,
  onNetworkStatus,
  startNetworkMonitor,
  useIsOnline,
} from './networkMonitor';
