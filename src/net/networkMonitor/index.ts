export { NetworkAwareView } from './NetworkAwareView';
export {
  getCurrentNetworkStatus,
  hasNetwork,
  type NetworkStatus,
  networkStatus,
  onNetworkStatus,
  startNetworkMonitor,
} from './networkMonitor';
export { useIsOnline } from './useIsOnline';
