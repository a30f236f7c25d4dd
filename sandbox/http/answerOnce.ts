import type { Exchange } from '../Exchange';
import type { Call, Route } from './route';

/** A browser's repeat comes within a moment: so many answers are kept. */
const KEPT_ANSWERS = 500;

const answers = new WeakMap<Exchange, Map<string, Promise<unknown>>>();

/**
 * Browsers send a request again by themselves when the connection breaks before the answer: it says the
 * same in the same millisecond, and gets the first one's answer, also when that was a refusal.
 */
export function answerOnce(route: Route, call: Call): Promise<unknown> {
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
