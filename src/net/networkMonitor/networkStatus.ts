import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** "none", "wifi", "mobile" or "other", followed by "_vpn" while a VPN is active. */
export type NetworkStatus = string;

/** Null until the first check. The monitor starts after the first screen is displayed. */
export const networkStatus = createStore<NetworkStatus | null>(() => null);

/** Notifies only of changes, not of the first status. */
export const onNetworkStatus = (listener: (status: NetworkStatus) => void) =>
  networkStatus.subscribe((now, before) => {
    if (now !== null && before !== null) listener(now);
  });

export const hasNetwork = (networkStatus: NetworkStatus) => !networkStatus.includes('none');

/** Returns true until the first check. */
export const useIsOnline = () => useStore(networkStatus, (status) => hasNetwork(status ?? ''));
