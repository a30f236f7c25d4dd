import { withTimeout } from '@/lib/withTimeout';
import { apiBaseUrl, type EnvironmentRecord, klineBaseUrl, spotStreamUrl } from '@/platform/config';
import { fetchCrossOrigin } from '@/platform/fetchCrossOrigin';

const SERVICE_URLS = { api: apiBaseUrl, kline: klineBaseUrl, ws: spotStreamUrl };

export type Service = keyof typeof SERVICE_URLS;

/** Returns the service to which a URL belongs, or undefined if it isn't on this domain. */
export function serviceOfUrl(environment: EnvironmentRecord, url: string): Service | undefined {
  const { host } = new URL(url);
  const services = Object.keys(SERVICE_URLS) as Service[];
  return services.find((service) => new URL(SERVICE_URLS[service](environment)).host === host);
}

/**
 * Sends a request without the token and the app's other headers, which must not reach a host before
 * the app has switched to it.
 */
export type SendPlainRequest = (
  method: 'GET' | 'HEAD',
  url: string,
  signal: AbortSignal,
  /** `no-cors` if the response needn't be read. Its status is then 0. */
  mode?: RequestMode,
) => Promise<Response>;

export const sendPlainRequest: SendPlainRequest = (method, url, signal, mode = 'cors') =>
  fetchCrossOrigin(url, {
    method,
    signal,
    mode,
    cache: 'no-store',
    credentials: 'omit',
    needsNewConnection: true,
  });

/** The domain responds, but not with status 200. */
export class BadStatusError extends Error {}

/** Only candles or streams are unavailable. The domain works for everything else. */
export class MissingServiceError extends Error {}

const TIMEOUT_MS = 8_000;

/**
 * Returns the record if its domain works, including the services that have failed recently.
 * Otherwise throws.
 */
export async function probeDomain(
  sendPlain: SendPlainRequest,
  environment: EnvironmentRecord,
  failedServices: ReadonlySet<Service>,
  signal: AbortSignal,
): Promise<EnvironmentRecord> {
  const statusOf = async (url: string, mode?: RequestMode) =>
    (await withTimeout(sendPlain('HEAD', url, signal, mode), TIMEOUT_MS)).status;

  const status = await statusOf(`${apiBaseUrl(environment)}spot/api/sapi/v1/head`);
  if (status !== 200) throw new BadStatusError(`status ${status}`);
  for (const service of failedServices) {
    if (service === 'api') continue;
    const url = SERVICE_URLS[service](environment).replace(/^ws/, 'http');
    // These hosts may not allow pages to read their responses. Then it is enough that they respond.
    const serviceStatus = await statusOf(url)
      .catch(() => statusOf(url, 'no-cors'))
      .catch(() => 500);
    if (serviceStatus >= 500) throw new MissingServiceError(service);
  }
  return environment;
}
