import { isFreeOrTell, type Outcome } from '@/data/sending';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import type { ProvenAction } from './Proof';
import { proveAndSend } from './proveAndSend';
import { type Circumstances, sendNow } from './sendNow';
import { tellOutcome, type Words } from './tellOutcome';
import { watchLateness } from './watchLateness';

/**
 * `sendOnce`, which asks for the proof that an action needs, and says itself what came of it:
 *
 *   const outcome = await sendAndTell(
 *     { key: 'card', path: '/…', body, read: anything, find: findCard(number), proof: proveFor('card') },
 *     { placed: t('card_ordered') },
 *   );
 *
 * From the tap on nothing can be changed on the page until it is known what came of the request. After
 * three seconds it can be left, and the user hears of it wherever he is; free by then is only what
 * `heldByTap` names. Null when there is nothing to go on with: the tap belongs to the one before, or the
 * user has given up or left the account.
 */
export async function sendAndTell<T>(
  action: ProvenAction<T>,
  words: Words<T> = {},
): Promise<Outcome<T> | null> {
  const { isTap = true, pause = 0, proof, key, awaits = [] } = action;
  // Nobody should prove who he is for nothing.
  if (proof && !isFreeOrTell(key, ...awaits)) return { kind: 'busy' };
  const isHere = watchPlace();
  const free = isTap ? showLoading({ pause }) : () => {};
  const leavesWhileOneTypes = !isTap && pause > 0;
  const { sayLate, ...lateness } = watchLateness(action, { isHere, holds: !leavesWhileOneTypes });
  const circumstances: Circumstances<T> = {
    sayLate,
    isWanted: leavesWhileOneTypes ? () => true : isHere,
    tell(outcome) {
      free();
      return tellOutcome(outcome, action, words, { ...lateness, isHere: isHere() });
    },
  };
  const sent = proof
    ? proveAndSend(proof, action, words, circumstances)
    : sendNow(action, circumstances);
  return sent.finally(free);
}
