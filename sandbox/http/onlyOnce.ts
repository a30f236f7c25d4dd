import type { Exchange } from '../Exchange';
import type { SignedInCall } from './route';

const answers = new WeakMap<Exchange, Map<string, unknown>>();

/**
 * For what moves money. Browsers send a request again by themselves when the connection breaks
 * before the answer: it says the same in the same millisecond, and gets the first one's answer.
 */
export const onlyOnce = (handle: (call: SignedInCall) => unknown) => (call: SignedInCall) => {
  const { exchange, account, body, headers } = call;
  if (!headers.timestamp) return handle(call);
  const known = answers.get(exchange) ?? new Map<string, unknown>();
  answers.set(exchange, known);
  const request = `${account.uid} ${headers.timestamp} ${JSON.stringify(body)}`;
  if (!known.has(request)) known.set(request, handle(call));
  return known.get(request);
};
