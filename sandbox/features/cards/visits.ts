import type { SignedInCall } from '../../http/route';
import { accountState } from '../state';

export const visitsOf = accountState('card visits', () => ({ hasVisited: false }));

/** Whether the user had been here before. */
export function visit({ exchange, account }: SignedInCall) {
  const visits = visitsOf(exchange, account);
  const { hasVisited } = visits;
  visits.hasVisited = true;
  return hasVisited;
}
