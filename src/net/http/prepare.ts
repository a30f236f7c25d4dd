import type { Method, SendOptions } from './RequestOptions';
import { requestAddress } from './requestAddress';
import { requestHeaders } from './requestHeaders';
import type { RequestSession } from './sessionPort';
import type { Outgoing } from './transport';

const PATIENCE = 15_000;
const LONG_PATIENCE = 180_000;

/** The assistant thinks before it answers, and how far an upload has come can't be seen. */
const isSlow = (path: string, body: unknown) =>
  path === '/spot/api/agent/api/v1/agent/chat' || body instanceof FormData;

/** The request as it leaves, made at the last moment: the domain may have changed before. */
export async function prepare(
  method: Method,
  path: string,
  options: SendOptions,
  session: RequestSession,
): Promise<Outgoing> {
  const { body } = options;
  const headers = await requestHeaders(session.token, body);
  return {
    method,
    address: requestAddress(path, options),
    headers: { ...headers, ...options.headers },
    body: body === undefined || body instanceof FormData ? (body ?? null) : JSON.stringify(body),
    patience: isSlow(path, body) ? LONG_PATIENCE : PATIENCE,
  };
}
