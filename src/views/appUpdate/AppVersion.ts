import { integer, orElse, record, textOrEmpty } from '@/lib/read';
import { type ApiResult, get } from '@/net/http';
import { APP_BUILD_NUMBER, AppChannel } from '@/platform/config';
import { hasPlayStore } from '@/platform/playStore';

/** Latest app version, as announced by the exchange. */
export interface AppVersion {
  readonly build: number;
  readonly version: string;
  readonly title: string;
  /** Release notes. */
  readonly content: string;
  readonly downloadUrl: string;
  /** Whether older versions can no longer be used. */
  readonly forceUpdate: boolean;
}

export const readVersion = record<AppVersion>({
  build: orElse(integer, -1),
  version: textOrEmpty,
  title: textOrEmpty,
  content: textOrEmpty,
  downloadUrl: textOrEmpty,
  forceUpdate: (value) => String(value) === '1',
});

async function requestVersion(): Promise<ApiResult<AppVersion>> {
  const channel = (await hasPlayStore()) ? AppChannel.googlePlay : AppChannel.apk;
  return get('/spot/api/common/getVersionV1', {
    query: { time: Date.now() },
    headers: { 'Build-CU': String(APP_BUILD_NUMBER), 'Platform-Cu-Num': String(channel) },
    read: readVersion,
  });
}

const RETRY_DELAY_MS = 2_000;

/** Returns null if the exchange can't be reached in two attempts, or announces no version. */
export async function fetchVersion(): Promise<AppVersion | null> {
  const result = await requestVersion();
  // -1: there was no response, or an unreadable one.
  if (result.code !== '-1') return result.data;
  await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
  return (await requestVersion()).data;
}
