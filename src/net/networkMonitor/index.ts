export {
  hasNetwork,
  networkStatus,
  onNetworkStatus,
  startNetworkMonitor,
  useIsOnline,
} from './networkMonitor';
