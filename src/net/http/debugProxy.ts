import { flag, optional, record, text } from '@/lib/read';
import { readStoredJson, writeStoredJson } from '@/platform/storage';

/** Test builds in the native shell can send everything through a proxy on a developer's machine. */
export interface DebugProxyOption {
  readonly isOpenProxy: boolean;
  readonly host: string;
  readonly port: string;
}

const STORED = 'proxy_option';
const NONE: DebugProxyOption = { isOpenProxy: false, host: '192.168.1.101', port: '8888' };

const readOption = record<DebugProxyOption>({
  isOpenProxy: optional(flag, false),
  host: optional(text, ''),
  port: optional(text, ''),
});

export const readDebugProxyOption = () => readStoredJson(STORED, readOption, NONE);

/** Takes effect at the next start. */
export const writeDebugProxyOption = (option: DebugProxyOption) => writeStoredJson(STORED, option);
