import { isUnsent, type Outcome } from '@/data/sending';
import { failureMessageOf } from '@/net/http';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { type SendingContext, sendNow } from './sendNow';
import type { OutcomeMessages } from './showActionOutcome';
import type {
  SendVerified,
  VerifiableAction,
  Verification,
  VerificationResult,
} from './Verification';

/**
 * Asks for verification and sends the action. The user can correct a wrong code. Once a request may
 * have reached the exchange, no more codes are asked for and nothing is sent again.
 */
export async function verifyAndSend<T>(
  proof: Verification,
  action: VerifiableAction<T>,
  { refused, isFinal = () => false }: OutcomeMessages<T>,
  { owner, lateness, isWanted, tell }: SendingContext<T>,
): Promise<Outcome<T> | null> {
  let result: Promise<Outcome<T> | null> | null = null;

  const send: SendVerified = (fields, canAskAgain = false) =>
    new Promise<VerificationResult>((answer, fail) => {
      const isOpen = createStillHereCheck();
      let isAsking = canAskAgain;
      const end = (spent: boolean) => {
        isAsking = false;
        answer({ isDone: true, data: null, spent });
      };
      const mayCorrect = () => isAsking && isOpen();
      result = sendNow(
        {
          ...action,
          // The action's own fields take precedence, as some endpoints expect other values in the
          // verification fields.
          body: { ...fields, ...action.body },
          isTap: false,
          onLate(makesRoom) {
            if (makesRoom) end(false);
            action.onLate?.(makesRoom);
          },
          onSearch() {
            // If the action may be repeated, the codes count as unused: either the request didn't
            // arrive and they are still valid, or it did and the action is done.
            end(!action.mayRepeat);
            action.onSearch?.();
          },
        },
        {
          owner,
          lateness,
          // Closing the sheet for codes also cancels the action.
          isWanted: () => isWanted() && isOpen(),
          async tell(outcome, isLate) {
            const isCorrectable =
              outcome.kind === 'refused' &&
              mayCorrect() &&
              (isUnsent(outcome) || !(await isFinal(outcome)));
            if (isCorrectable && mayCorrect()) {
              result = null;
              return answer({ isDone: false, message: failureMessageOf(outcome, refused) });
            }
            end(outcome.kind === 'placed');
            return tell(outcome, isLate);
          },
        },
      );
      // `tell` isn't called if nothing was sent, or if an earlier action is pending, whose outcome
      // is shown separately. The sheet has to close all the same.
      void result.then((outcome) => {
        if (!outcome || outcome.kind === 'busy') end(false);
      }, fail);
    });
  await proof(send);
  return result;
}
