import { useStore } from 'zustand';
import { hasNetwork, networkStatus } from './networkMonitor';

/** Until the monitor knows better, there is a network. */
export const useIsOnline = () => useStore(networkStatus, (status) => hasNetwork(status ?? ''));
