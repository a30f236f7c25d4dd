import type { Given } from './figure';

/** Where the last price has to go for a planned order to leave. */
export type Way = 'rise' | 'fall';

/** Null while either price isn't known, or they are the same. */
export function wayTo(trigger: Given, last: Given): Way | null {
  if (!trigger || !last || trigger.eq(last)) return null;
  return trigger.gt(last) ? 'rise' : 'fall';
}
