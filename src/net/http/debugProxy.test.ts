import { expect, test } from 'vitest';
import { buildConfig, buildSettings, installConfig } from '@/platform/config';
import { resetKvStore } from '@/platform/storage';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { debugProxyOption, startDebugProxy } from './debugProxy';

test.each([
  ['uat', true, 1],
  ['uat', false, 0],
  ['prod', true, 0],
] as const)('a %s build whose proxy is on: %s uses it %i times', async (env, isOpenProxy, uses) => {
  const shell = installFakeShell({ ShellChannels: { invoke: () => ({}) } });
  await resetKvStore();
  installConfig(buildConfig({ ...buildSettings, env }));
  debugProxyOption.set({ ...debugProxyOption.get(), isOpenProxy });
  await startDebugProxy();
  expect(shell.calls.map(([, call]) => call)).toEqual(
    Array(uses).fill({
      channel: 'debug_proxy',
      method: 'use',
      args: { host: '192.168.1.101', port: '8888' },
    }),
  );
});
