import { expect, it, vi } from 'vitest';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { getCurrentNetworkStatus, networkTypeOf, startNetworkMonitor } from './networkMonitor';
import { onNetworkStatus } from './networkStatus';

it.each([
  [[], 'none'],
  [['vpn'], 'none'],
  [['mobile', 'none'], 'none'],
  [['wifi', 'vpn'], 'wifi'],
  [['vpn', 'mobile'], 'mobile'],
  [['ethernet'], 'other'],
] as const)('reads the connections %j as "%s"', (kinds, type) => {
  expect(networkTypeOf(kinds)).toBe(type);
});

it('adds an active VPN to the network type, and notifies only of changes', async () => {
  let vpn: unknown = true;
  const shell = installFakeShell({
    Network: { getStatus: () => ({ connected: true, connectionType: 'wifi' }) },
    ShellChannels: {
      invoke: () => {
        if (vpn === 'unknown') throw new Error('no such channel');
        return { value: vpn };
      },
    },
  });
  const statuses: string[] = [];
  onNetworkStatus((status) => statuses.push(status));
  await startNetworkMonitor();
  await vi.waitFor(async () => expect(await getCurrentNetworkStatus()).toBe('wifi_vpn'));
  expect(statuses).toEqual([]);

  const report = (connectionType: string) =>
    shell.emit('Network', 'networkStatusChange', { connected: true, connectionType });
  report('cellular');
  await vi.waitFor(() => expect(statuses).toEqual(['mobile_vpn']));
  report('cellular');
  vpn = 'unknown';
  report('none');
  await vi.waitFor(() => expect(statuses).toEqual(['mobile_vpn', 'none']));
});
