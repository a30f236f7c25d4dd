export { NetworkAwareView } from './NetworkAwareView';
export {
  getCurrentNetworkStatus,
  hasNetwork,
  type NetworkStatus,
  networkStatus,
  onNetworkStatus,
  startNetworkMonitor,
  useIsOnline,
} from './networkMonitor';
