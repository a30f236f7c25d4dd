import type { FuturesPosition } from '@/data/futures/account';
import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import { findAllClosed, findOneClosed } from './closed.lookUp';

/** Who wants out of all of it taps again while the answer is late. */
export const closingKey = (id: string) => `closed position ${id}`;

const closing = (key: string, body: object, find: LookUp): Action<unknown> => ({
  key,
  path: '/futures/api/order/close_all_position',
  body,
  read: anything,
  find,
});

/**
 * All of one position, at market. What waits to close it makes way. It can be closed once only, so a
 * second try does no harm. Those of another account, as of a copy, are looked up there: `find`.
 */
export function closingOf(
  position: FuturesPosition,
  find = findOneClosed(position),
): Action<unknown> {
  const { id: positionId, contractId } = position;
  const body = { ...(contractId && { contractId }), positionId };
  return { ...closing(closingKey(positionId), body, find), mayRepeat: true };
}

/** Every position of the account; `known` are those that the user has been told of. */
export const closingAllOf = (known: readonly FuturesPosition[]): Action<unknown> =>
  closing('all positions', {}, findAllClosed(known));
