import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** "none", "wifi", "mobile" or "other", with "_vpn" behind it while a VPN is active. */
export type NetworkStatus = string;

/** Null until the monitor, which comes after the first screen, has had its first look. */
export const networkStatus = createStore<NetworkStatus | null>(() => null);

/** Tells of changes only: the first look is none. */
export const onNetworkStatus = (listener: (status: NetworkStatus) => void) =>
  networkStatus.subscribe((now, before) => {
    if (now !== null && before !== null) listener(now);
  });

export const hasNetwork = (networkStatus: NetworkStatus) => !networkStatus.includes('none');

/** Until the monitor knows better, there is a network. */
export const useIsOnline = () => useStore(networkStatus, (status) => hasNetwork(status ?? ''));
