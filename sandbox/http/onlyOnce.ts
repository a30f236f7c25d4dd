import type { Exchange } from '../Exchange';
import type { SignedInCall } from './route';

type Outcome = { answer: unknown } | { error: unknown };

/**
 * For what moves money or takes something back. Browsers send a request again by themselves when the
 * connection breaks before the answer: it says the same in the same millisecond, and gets the first
 * one's answer, also when that was a refusal.
 */
export function onlyOnce(handle: (call: SignedInCall) => unknown) {
  const outcomes = new WeakMap<Exchange, Map<string, Outcome>>();
  return (call: SignedInCall) => {
    const { exchange, account, query, body, headers } = call;
    if (!headers.timestamp) return handle(call);
    const known = outcomes.get(exchange) ?? new Map<string, Outcome>();
    outcomes.set(exchange, known);
    const request = `${account.uid} ${headers.timestamp} ${JSON.stringify([query, body])}`;
    const outcome = known.get(request) ?? outcomeOf(() => handle(call));
    known.set(request, outcome);
    if ('error' in outcome) throw outcome.error;
    return outcome.answer;
  };
}

function outcomeOf(handle: () => unknown): Outcome {
  try {
    return { answer: handle() };
  } catch (error) {
    return { error };
  }
}
