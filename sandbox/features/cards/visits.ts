import type { SignedInCall } from '../../http/route';
import { defineAccountState } from '../state';

export const visitsOf = defineAccountState('card visits', () => ({ hasVisited: false }));

/** Returns whether the user has visited before, and records this visit. */
export function recordVisit({ exchange, account }: SignedInCall) {
  const visits = visitsOf(exchange, account);
  const { hasVisited } = visits;
  visits.hasVisited = true;
  return hasVisited;
}
