import type { Outcome } from '@/data/sending';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { markOperated } from '../agreement/markOperated';
import { canStillFollow, markActionUsed, reopenAction } from './usedActions';

/** A piece of advice that becomes orders. */
export interface Followed {
  /** Under which it is marked. */
  readonly actionKey: string;
  readonly writtenAt: number | null;
  /** The conversation in which it came. */
  readonly sessionId: string | null;
  readonly symbol?: string;
}

/**
 * Lets advice leave a single time, in whichever tab. `send` is given what has to be asked right before:
 *
 *   followOnce(followed, (mayLeave) => sendAndTell({ …, mayLeave }))
 *
 * `prepare` brings about what the order needs; who answers false has told the user why.
 */
export async function followOnce<T>(
  { actionKey, writtenAt, sessionId, symbol }: Followed,
  send: (mayLeave: () => Promise<boolean>) => Promise<Outcome<T> | null>,
  prepare: () => Promise<boolean> = async () => true,
): Promise<Outcome<T> | null> {
  let isMarked = false;
  const isHere = watchPlace();
  const isOpen = () => canStillFollow(actionKey, writtenAt);
  const outcome = await send(async () => {
    if (!(await isOpen()) || !(await prepare()) || !(await isOpen())) return false;
    await markActionUsed(actionKey);
    isMarked = isHere();
    // For who has gone on to something else nothing leaves: `sendAndTell` says so.
    if (!isMarked) reopenAction(actionKey);
    return true;
  });
  if (!outcome || !isMarked) return outcome;
  // Only then it is certain that nothing has come of it.
  const isUndone = ['refused', 'dropped', 'busy'].includes(outcome.kind);
  if (isUndone) reopenAction(actionKey);
  else void markOperated(sessionId, symbol);
  return outcome;
}
