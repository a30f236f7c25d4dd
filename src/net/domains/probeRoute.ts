import { withinTime } from '@/lib/withinTime';
import { apiBaseUrl, type EnvironmentRecord, klineBaseUrl, spotStreamUrl } from '@/platform/config';
import { fetchAnywhere } from '@/platform/fetchAnywhere';

const ADDRESSES = { api: apiBaseUrl, kline: klineBaseUrl, ws: spotStreamUrl };

export type Service = keyof typeof ADDRESSES;

/** Which of a domain's services an address belongs to. */
export function serviceAt(record: EnvironmentRecord, address: string): Service | undefined {
  const { host } = new URL(address);
  const services = Object.keys(ADDRESSES) as Service[];
  return services.find((service) => new URL(ADDRESSES[service](record)).host === host);
}

/** Sends a bare request: neither the token nor any other header of ours goes to a host not yet chosen. */
export type Ask = (
  method: 'GET' | 'HEAD',
  address: string,
  signal: AbortSignal,
  /** "no-cors" for an answer that needn't be read: its status is then 0. */
  mode?: RequestMode,
) => Promise<Response>;

export const askByFetch: Ask = (method, address, signal, mode = 'cors') =>
  fetchAnywhere(address, {
    method,
    signal,
    mode,
    cache: 'no-store',
    credentials: 'omit',
    isFresh: true,
  });

/** The service answers, but not as it should. */
export class ServiceError extends Error {}

/** Candles or streams alone are away: for all else the domain will do. */
export class PartError extends Error {}

const PATIENCE_MS = 8_000;

/** Answers the record when its domain works, the services that failed lately included; else it fails. */
export async function probeRoute(
  ask: Ask,
  record: EnvironmentRecord,
  failedServices: ReadonlySet<Service>,
  signal: AbortSignal,
): Promise<EnvironmentRecord> {
  const statusOf = async (address: string, mode?: RequestMode) =>
    (await withinTime(ask('HEAD', address, signal, mode), PATIENCE_MS)).status;

  const status = await statusOf(`${apiBaseUrl(record)}spot/api/sapi/v1/head`);
  if (status !== 200) throw new ServiceError(`status ${status}`);
  for (const service of failedServices) {
    if (service === 'api') continue;
    const address = ADDRESSES[service](record).replace(/^ws/, 'http');
    // These may let no page read their answers: that there is one is enough.
    const answered = await statusOf(address)
      .catch(() => statusOf(address, 'no-cors'))
      .catch(() => 500);
    if (answered >= 500) throw new PartError(service);
  }
  return record;
}
