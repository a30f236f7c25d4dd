import { shellPlatform } from './shell';
import { invokeShell } from './shellChannel';

export type ConnectionKind = 'none' | 'wifi' | 'mobile' | 'ethernet' | 'vpn' | 'other';

/** The network information that Chromium's browsers have; its "change" also tells of mere speed. */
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

/** How the device is connected at this moment. */
export async function connectionKinds(): Promise<ConnectionKind[]> {
  if (!shellPlatform()) return browserKinds();
  const { Network } = await import('@capacitor/network');
  return [kindOf((await Network.getStatus()).connectionType)];
}

/** May repeat what it said before: not every change is one of kind. */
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

/** A browser doesn't say: there it counts as off. */
export const isVpnActive = async () =>
  shellPlatform() !== null && (await invokeShell('vpn_detector', 'isVpnActive')) === true;
