import { apiBaseUrl, currentConfig, klineBaseUrl } from '@/platform/config';
import type { SendOptions } from './RequestOptions';

/** Built at the moment of sending, so that it always leads to the domain in force. */
export function requestAddress(path: string, { host = 'api', query = {} }: SendOptions): string {
  const { environment } = currentConfig();
  const base = host === 'kline' ? klineBaseUrl(environment) : apiBaseUrl(environment);
  const parameters = new URLSearchParams();
  for (const [name, value] of Object.entries(query)) {
    if (value !== null && value !== undefined) parameters.append(name, String(value));
  }
  const search = parameters.size > 0 ? `?${parameters}` : '';
  return base + path.replace(/^\/+/, '') + search;
}
