import { shellPlatform } from './shell';
import { invokeShell } from './shellChannel';

export type ConnectionKind = 'none' | 'wifi' | 'mobile' | 'ethernet' | 'vpn' | 'other';

/**
 * Network information in Chromium browsers. Its `change` event also fires when only the speed
 * changes.
 */
interface BrowserConnection extends EventTarget {
  readonly type?: string;
}

const KINDS: Record<string, ConnectionKind> = {
  none: 'none',
  wifi: 'wifi',
  cellular: 'mobile',
  ethernet: 'ethernet',
};
const kindOf = (type: string | undefined): ConnectionKind => KINDS[type ?? ''] ?? 'other';

const browserConnection = () =>
  (navigator as Navigator & { connection?: BrowserConnection }).connection;

const browserKinds = (): ConnectionKind[] => [
  navigator.onLine ? kindOf(browserConnection()?.type) : 'none',
];

export async function connectionKinds(): Promise<ConnectionKind[]> {
  if (!shellPlatform()) return browserKinds();
  const { Network } = await import('@capacitor/network');
  return [kindOf((await Network.getStatus()).connectionType)];
}

/**
 * Calls the listener on every change of the connection. The kinds may be the same as before, for
 * example if only the speed has changed.
 */
export async function watchConnection(
  listener: (kinds: ConnectionKind[]) => void,
): Promise<() => void> {
  if (shellPlatform()) {
    const { Network } = await import('@capacitor/network');
    const handle = await Network.addListener('networkStatusChange', (status) =>
      listener([kindOf(status.connectionType)]),
    );
    return () => void handle.remove();
  }
  const onChange = () => listener(browserKinds());
  const connection = browserConnection();
  addEventListener('online', onChange);
  addEventListener('offline', onChange);
  connection?.addEventListener('change', onChange);
  return () => {
    removeEventListener('online', onChange);
    removeEventListener('offline', onChange);
    connection?.removeEventListener('change', onChange);
  };
}

/** Always false in a browser, which doesn't report VPNs. */
export const isVpnActive = async () =>
  shellPlatform() !== null && (await invokeShell('vpn_detector', 'isVpnActive')) === true;
