import { apiBaseUrl, currentConfig, klineBaseUrl } from '@/platform/config';
import type { RequestSession } from './ports';
import type { Method, SendOptions } from './RequestOptions';
import { requestHeaders } from './requestHeaders';
import type { OutgoingRequest } from './transport';

function requestUrl(path: string, { host = 'api', query = {} }: SendOptions): string {
  const { environment } = currentConfig();
  const base = host === 'kline' ? klineBaseUrl(environment) : apiBaseUrl(environment);
  const parameters = new URLSearchParams();
  for (const [name, value] of Object.entries(query)) {
    if (value !== null && value !== undefined) parameters.append(name, String(value));
  }
  const search = parameters.size > 0 ? `?${parameters}` : '';
  return base + path.replace(/^\/+/, '') + search;
}

const TIMEOUT_MS = 15_000;
const LONG_TIMEOUT_MS = 180_000;

/** The assistant takes time to think, and the progress of an upload isn't known. */
const isSlow = (path: string, body: unknown) =>
  path.startsWith('/spot/api/agent/api/v1/agent/chat') || body instanceof FormData;

/** Builds a request. Call this right before sending it, as the domain can change. */
export async function prepareRequest(
  method: Method,
  path: string,
  options: SendOptions,
  session: RequestSession,
): Promise<OutgoingRequest> {
  const { body, isChange = false } = options;
  const headers = await requestHeaders(session.token, body);
  return {
    method,
    url: requestUrl(path, options),
    headers: { ...headers, ...options.headers },
    body: body === undefined || body instanceof FormData ? (body ?? null) : JSON.stringify(body),
    timeoutMs: isSlow(path, body) ? LONG_TIMEOUT_MS : TIMEOUT_MS,
    isChange,
  };
}
