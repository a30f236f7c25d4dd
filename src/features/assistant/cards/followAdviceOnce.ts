import type { Outcome } from '@/data/sending';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { reportFollowedAdvice } from '../agreement/reportFollowedAdvice';
import { canStillFollow, markActionUsed, reopenAction } from './usedActions';

/** Advice that the user can turn into orders. */
export interface FollowedAdvice {
  /** Key under which the advice is marked as used; see `markActionUsed`. */
  readonly actionKey: string;
  readonly writtenAt: number | null;
  /** Conversation that contains the advice. */
  readonly sessionId: string | null;
  readonly symbol?: string;
}

/**
 * Lets the user carry out a piece of advice only once, across all tabs. `send` receives the check
 * that must run right before the request is sent:
 *
 * followAdviceOnce(followed, (checkBeforeSending) => sendAndShowOutcome({ …, checkBeforeSending }))
 *
 * `prepare` changes the settings that the order needs. If it returns false, nothing is sent, and
 * `prepare` must have shown the reason.
 */
export async function followAdviceOnce<T>(
  { actionKey, writtenAt, sessionId, symbol }: FollowedAdvice,
  send: (checkBeforeSending: () => Promise<boolean>) => Promise<Outcome<T> | null>,
  prepare: () => Promise<boolean> = async () => true,
): Promise<Outcome<T> | null> {
  let isMarked = false;
  const isStillHere = createStillHereCheck();
  const isStillAvailable = () => canStillFollow(actionKey, writtenAt);
  const outcome = await send(async () => {
    if (!(await isStillAvailable()) || !(await prepare()) || !(await isStillAvailable()))
      return false;
    await markActionUsed(actionKey);
    isMarked = isStillHere();
    // The user has left the page. `sendAndShowOutcome` then sends nothing and tells them so, and
    // the advice stays available.
    if (!isMarked) reopenAction(actionKey);
    return true;
  });
  if (!outcome || !isMarked) return outcome;
  // Only these outcomes prove that nothing was ordered.
  const isNothingOrdered = ['refused', 'dropped', 'busy'].includes(outcome.kind);
  if (isNothingOrdered) reopenAction(actionKey);
  else void reportFollowedAdvice(sessionId, symbol);
  return outcome;
}
