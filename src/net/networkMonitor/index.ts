export { NetworkAwareView } from './NetworkAwareView';
export {
  getCurrentNetworkStatus,
  hasNetwork,
  type NetworkStatus,
  onNetworkStatus,
  startNetworkMonitor,
} from './networkMonitor';
export { useIsOnline } from './useIsOnline';
