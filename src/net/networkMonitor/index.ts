export {
  hasNetwork,
  networkStatus,
  onNetworkStatus,
  startNetworkMonitor,
  useIsOnline,
} from './networkMonitor';
export { watchLeaving } from './neverLeft';
