/*
 * Starts the debug proxy against a fake shell and checks which calls reach it, for each pairing of
 * environment and stored switch in the table.
 */
import { expect, test } from 'vitest';
import { buildSettings, createAppConfig, installConfig } from '@/platform/config';
import { resetKvStore } from '@/platform/storage';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { debugProxyOption, startDebugProxy } from './debugProxy';

test.each([
  ['uat', true, 1],
  ['uat', false, 0],
  ['prod', true, 0],
] as const)(
  'uses the proxy only in test builds, and only if it is enabled: environment %s, enabled %s, %i calls',
  async (env, isOpenProxy, uses) => {
    const shell = installFakeShell({ ShellChannels: { invoke: () => ({}) } });
    await resetKvStore();
    installConfig(createAppConfig({ ...buildSettings, env }));
    // Host and port keep their defaults, as the store has just been emptied. The expected call
    // below therefore repeats those default values.
    debugProxyOption.set({ ...debugProxyOption.get(), isOpenProxy });
    await startDebugProxy();
    expect(shell.calls.map(([, call]) => call)).toEqual(
      Array(uses).fill({
        channel: 'debug_proxy',
        method: 'use',
        args: { host: '192.168.1.101', port: '8888' },
      }),
    );
  },
);
