import { flag, optional, record, text } from '@/lib/read';
import { currentConfig } from '@/platform/config';
import { describeError, log } from '@/platform/log';
import { isNativeShell } from '@/platform/shell';
import { invokeShell } from '@/platform/shellChannel';
import { storedSetting } from '@/platform/storage';

/**
 * Proxy on a developer's machine, through which test builds in the native shell can send all
 * requests.
 */
interface DebugProxyOption {
  /** Whether requests are sent through the proxy. */
  readonly isOpenProxy: boolean;
  readonly host: string;
  readonly port: string;
}

const DEFAULT_OPTION: DebugProxyOption = {
  isOpenProxy: false,
  host: '192.168.1.101',
  port: '8888',
};

const readOption = record<DebugProxyOption>({
  isOpenProxy: optional(flag, false),
  host: optional(text, ''),
  port: optional(text, ''),
});

/** Changes take effect at the next start. */
export const debugProxyOption = storedSetting('proxy_option', readOption, DEFAULT_OPTION, {
  of: 'phone',
});

/** Start-up waits for this, as no request may be sent before. */
export async function startDebugProxy(): Promise<void> {
  if (currentConfig().env === 'prod' || !isNativeShell()) return;
  const { isOpenProxy, host, port } = debugProxyOption.get();
  if (!isOpenProxy) return;
  try {
    await invokeShell('debug_proxy', 'use', { host, port });
  } catch (error) {
    log.warning(`Setting the debug proxy failed: ${describeError(error)}`);
  }
}
