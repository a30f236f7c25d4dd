import type { Exchange } from '../Exchange';
import type { Call, Route } from './route';

/** Number of cached responses. Browsers repeat a request within moments. */
const KEPT_ANSWERS = 500;

const answers = new WeakMap<Exchange, Map<string, Promise<unknown>>>();

/**
 * Browsers automatically repeat a request if the connection breaks before the response arrives. The
 * repetition has the same timestamp and content, and gets the first response, even if that was a
 * refusal. Otherwise an order could be placed twice.
 */
export function respondOnce(route: Route, call: Call): Promise<unknown> {
  const { exchange, account, query, body, headers } = call;
  const answer = async () => route.handle(call);
  if (!headers.timestamp) return answer();
  const known = answers.get(exchange) ?? new Map<string, Promise<unknown>>();
  answers.set(exchange, known);
  const request = [
    account?.uid,
    headers.timestamp,
    route.path,
    JSON.stringify([query, body]),
  ].join();
  const before = known.get(request);
  if (before) return before;
  const first = answer();
  known.set(request, first);
  for (const oldest of known.keys()) {
    if (known.size <= KEPT_ANSWERS) break;
    known.delete(oldest);
  }
  return first;
}
