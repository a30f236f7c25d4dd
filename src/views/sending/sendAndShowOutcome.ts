import { canSendOrNotify, type Outcome } from '@/data/sending';
import { currentSession } from '@/session';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { type SendingContext, sendNow } from './sendNow';
import { type OutcomeMessages, showActionOutcome } from './showActionOutcome';
import { trackLateResponse } from './trackLateResponse';
import type { VerifiableAction } from './Verification';
import { verifyAndSend } from './verifyAndSend';

/**
 * Sends an action when the user taps: asks for verification if necessary, and shows the outcome.
 * Call it in the event handler of the tap; see `README.md`. Returns null if the caller has nothing
 * more to do: the tap was the second half of a double tap, or the user has given up or signed out.
 */
export async function sendAndShowOutcome<T>(
  action: VerifiableAction<T>,
  messages: OutcomeMessages<T> = {},
): Promise<Outcome<T> | null> {
  const { isTap = true, pause = 0, verification, key, awaits = [] } = action;
  // Check this first, so that the user doesn't enter codes in vain.
  if (verification && !canSendOrNotify(key, ...awaits)) return { kind: 'busy' };
  const { uid: owner } = currentSession();
  const isStillHere = createStillHereCheck();
  const unlockPage = isTap ? showLoading({ waitsForTapsMs: pause }) : () => {};
  const isSentWhileTyping = !isTap && pause > 0;
  const context: SendingContext<T> = {
    owner,
    lateMessage: trackLateResponse(action, !isSentWhileTyping),
    shouldStillSend: isSentWhileTyping ? () => true : isStillHere,
    showOutcome(outcome, isLate) {
      unlockPage();
      return showActionOutcome(outcome, action, messages, { owner, isLate, isStillHere });
    },
  };
  const outcome = verification
    ? verifyAndSend(verification, action, messages, context)
    : sendNow(action, context);
  return outcome.finally(unlockPage);
}
