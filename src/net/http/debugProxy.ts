import { flag, optional, record, text } from '@/lib/read';
import { currentConfig } from '@/platform/config';
import { errorText, log } from '@/platform/log';
import { isNativeShell } from '@/platform/shell';
import { invokeShell } from '@/platform/shellChannel';
import { storedChoice } from '@/platform/storage';

/** Test builds in the native shell can send everything through a proxy on a developer's machine. */
interface DebugProxyOption {
  readonly isOpenProxy: boolean;
  readonly host: string;
  readonly port: string;
}

const NONE: DebugProxyOption = { isOpenProxy: false, host: '192.168.1.101', port: '8888' };

const readOption = record<DebugProxyOption>({
  isOpenProxy: optional(flag, false),
  host: optional(text, ''),
  port: optional(text, ''),
});

/** Takes effect at the next start. */
export const debugProxyOption = storedChoice('proxy_option', readOption, NONE, { of: 'phone' });

/** Start-up waits for it: nothing may leave before. */
export async function startDebugProxy(): Promise<void> {
  if (currentConfig().env === 'prod' || !isNativeShell()) return;
  const { isOpenProxy, host, port } = debugProxyOption.get();
  if (!isOpenProxy) return;
  try {
    await invokeShell('debug_proxy', 'use', { host, port });
  } catch (error) {
    log.warning(`debug proxy not used: ${errorText(error)}`);
  }
}
