import { watchForeground } from '@/platform/appLifecycle';
import {
  type ConnectionKind,
  connectionKinds,
  isVpnActive,
  watchConnection,
} from '@/platform/connectivity';
import { errorText, log } from '@/platform/log';
import { type NetworkStatus, networkStatus } from './networkStatus';

type NetworkType = 'none' | 'wifi' | 'mobile' | 'other';

/** A VPN is no connection by itself: what counts is what it runs over. */
export function networkTypeOf(kinds: readonly ConnectionKind[]): NetworkType {
  const carriers = kinds.filter((kind) => kind !== 'vpn');
  if (carriers.length === 0 || carriers.includes('none')) return 'none';
  if (carriers.includes('wifi')) return 'wifi';
  return carriers.includes('mobile') ? 'mobile' : 'other';
}

let looks = 0;
let started = false;

/** A VPN that can't be asked for counts as off. */
const statusOf = async (kinds: readonly ConnectionKind[]): Promise<NetworkStatus> =>
  networkTypeOf(kinds) + ((await isVpnActive().catch(() => false)) ? '_vpn' : '');

/** A fresh look, whatever the monitor knows. */
export async function getCurrentNetworkStatus(): Promise<NetworkStatus> {
  try {
    return await statusOf(await connectionKinds());
  } catch (error) {
    log.error(`NetworkMonitor getCurrentNetworkStatus error: ${errorText(error)}`);
    return networkStatus.getState()?.replace('_vpn', '') ?? 'none';
  }
}

/** Of looks that overlap, the one begun last counts. */
async function take(reading: Promise<NetworkStatus>) {
  const look = ++looks;
  const now = await reading;
  const before = networkStatus.getState();
  if (look !== looks || now === before) return;
  const event = before === null ? 'Initial network type' : 'Network status changed';
  log.debug(`NetworkMonitor ${event}: ${now}`);
  networkStatus.setState(now);
}

export async function startNetworkMonitor(): Promise<void> {
  if (started) return;
  started = true;
  // A device tells a sleeping app nothing, so it looks again whenever it comes to the front.
  watchForeground((foreground) => {
    if (foreground) void take(getCurrentNetworkStatus());
  });
  await watchConnection((kinds) => void take(statusOf(kinds)));
}
