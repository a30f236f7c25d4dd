import { isFreeOrTell, type Outcome } from '@/data/sending';
import { currentSession } from '@/session';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import type { ProvenAction } from './Proof';
import { proveAndSend } from './proveAndSend';
import { type Circumstances, sendNow } from './sendNow';
import { tellOutcome, type Words } from './tellOutcome';
import { watchLateness } from './watchLateness';

/**
 * Sends a change from the handler of its tap, asks for the proof that it needs, and says itself what came of
 * it: see the readme. Null when there is nothing to go on with: the tap belongs to the one before, or the user
 * has given up or signed out.
 */
export async function sendAndTell<T>(
  action: ProvenAction<T>,
  words: Words<T> = {},
): Promise<Outcome<T> | null> {
  const { isTap = true, pause = 0, proof, key, awaits = [] } = action;
  // Nobody should prove who he is for nothing.
  if (proof && !isFreeOrTell(key, ...awaits)) return { kind: 'busy' };
  const { uid: owner } = currentSession();
  const isHere = watchPlace();
  const free = isTap ? showLoading({ pause }) : () => {};
  const leavesWhileOneTypes = !isTap && pause > 0;
  const circumstances: Circumstances<T> = {
    owner,
    lateness: watchLateness(action, !leavesWhileOneTypes),
    isWanted: leavesWhileOneTypes ? () => true : isHere,
    tell(outcome, isLate) {
      free();
      return tellOutcome(outcome, action, words, { owner, isLate, isHere });
    },
  };
  const sent = proof
    ? proveAndSend(proof, action, words, circumstances)
    : sendNow(action, circumstances);
  return sent.finally(free);
}
