import type { Exchange } from '../Exchange';
import type { Call, Route } from './route';

/** Enough for the few seconds within which browsers repeat a request. */
const MAX_CACHED_RESPONSES = 500;

const cachedResponses = new WeakMap<Exchange, Map<string, Promise<unknown>>>();

/**
 * Browsers automatically repeat a request if the connection breaks before the response arrives. The
 * repetition has the same timestamp and content, and gets the first response, even if that was a
 * refusal. Otherwise an order could be placed twice.
 */
export function respondOnce(route: Route, call: Call): Promise<unknown> {
  const { exchange, account, query, body, headers } = call;
  const handle = async () => route.handle(call);
  if (!headers.timestamp) return handle();
  const responses = cachedResponses.get(exchange) ?? new Map<string, Promise<unknown>>();
  cachedResponses.set(exchange, responses);
  const key = [account?.uid, headers.timestamp, route.path, JSON.stringify([query, body])].join();
  const cached = responses.get(key);
  if (cached) return cached;
  const response = handle();
  responses.set(key, response);
  for (const oldest of responses.keys()) {
    if (responses.size <= MAX_CACHED_RESPONSES) break;
    responses.delete(oldest);
  }
  return response;
}
