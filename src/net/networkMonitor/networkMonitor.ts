import { watchForeground } from '@/platform/appLifecycle';
import {
  type ConnectionKind,
  connectionKinds,
  isVpnActive,
  watchConnection,
} from '@/platform/connectivity';
import { describeError, log } from '@/platform/log';
import { type NetworkStatus, networkStatus } from './networkStatus';

type NetworkType = 'none' | 'wifi' | 'mobile' | 'other';

/** Ignores a VPN, as only the connection below it counts. */
export function networkTypeOf(kinds: readonly ConnectionKind[]): NetworkType {
  const connections = kinds.filter((kind) => kind !== 'vpn');
  if (connections.length === 0 || connections.includes('none')) return 'none';
  if (connections.includes('wifi')) return 'wifi';
  return connections.includes('mobile') ? 'mobile' : 'other';
}

let lastCheck = 0;
let started = false;

/** If the device can't tell whether a VPN is active, it counts as inactive. */
const statusOf = async (kinds: readonly ConnectionKind[]): Promise<NetworkStatus> =>
  networkTypeOf(kinds) + ((await isVpnActive().catch(() => false)) ? '_vpn' : '');

/** Asks the device, instead of returning the latest known status. */
export async function getCurrentNetworkStatus(): Promise<NetworkStatus> {
  try {
    return await statusOf(await connectionKinds());
  } catch (error) {
    log.error(`NetworkMonitor getCurrentNetworkStatus error: ${describeError(error)}`);
    return networkStatus.getState()?.replace('_vpn', '') ?? 'none';
  }
}

/** If several checks overlap, only the latest one counts. */
async function updateStatus(reading: Promise<NetworkStatus>) {
  const check = ++lastCheck;
  const now = await reading;
  const before = networkStatus.getState();
  if (check !== lastCheck || now === before) return;
  const event = before === null ? 'Initial network type' : 'Network status changed';
  log.debug(`NetworkMonitor ${event}: ${now}`);
  networkStatus.setState(now);
}

export async function startNetworkMonitor(): Promise<void> {
  if (started) return;
  started = true;
  // The device reports no changes while the app is in the background, so check again when it
  // returns.
  watchForeground((foreground) => {
    if (foreground) void updateStatus(getCurrentNetworkStatus());
  });
  await watchConnection((kinds) => void updateStatus(statusOf(kinds)));
}
