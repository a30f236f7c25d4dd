import { sessionPort } from './ports';
import { prepare } from './prepare';
import type { SendOptions } from './RequestOptions';
import { openExchange } from './transport';

/**
 * The bare answer to a POST, to be read while it comes. No envelope and no codes are looked at,
 * and unlike all other requests it throws when it fails.
 */
export async function openStream(path: string, options: SendOptions): Promise<Response> {
  const session = options.session ?? sessionPort().current();
  const outgoing = await prepare('POST', path, options, session);
  const response = await openExchange(outgoing, [options.signal, session.ended]);
  if (!response.ok) throw new Error(`${path}: status ${response.status}`);
  return response;
}
