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
 * Asks for verification and sends the action. If the exchange refuses it, the user can correct the
 * code and send it again. If the response is missing, nothing is sent again, as the action may have
 * been carried out.
 */
export async function verifyAndSend<T>(
  verify: Verification,
  action: VerifiableAction<T>,
  { refused, isFinal = () => false }: OutcomeMessages<T>,
  { owner, lateMessage, shouldStillSend, showOutcome }: SendingContext<T>,
): Promise<Outcome<T> | null> {
  let result: Promise<Outcome<T> | null> | null = null;

  const send: SendVerified = (fields, canAskAgain = false) =>
    new Promise<VerificationResult>((resolve, reject) => {
      const isStillHere = createStillHereCheck();
      let isAsking = canAskAgain;
      const finish = ({ areCodesUsed }: { readonly areCodesUsed: boolean }) => {
        isAsking = false;
        resolve({ isDone: true, data: null, areCodesUsed });
      };
      const canCorrectCode = () => isAsking && isStillHere();
      result = sendNow(
        {
          ...action,
          // The action's own fields take precedence, as some endpoints expect other values in the
          // verification fields.
          body: { ...fields, ...action.body },
          isTap: false,
          onLate(canSendAgain) {
            if (canSendAgain) finish({ areCodesUsed: false });
            action.onLate?.(canSendAgain);
          },
          onSearch() {
            // If the action may be repeated, the codes count as unused: either the request didn't
            // arrive and they are still valid, or it did and the action is done.
            finish({ areCodesUsed: !action.mayRepeat });
            action.onSearch?.();
          },
        },
        {
          owner,
          lateMessage,
          // Closing the sheet for codes also cancels the action.
          shouldStillSend: () => shouldStillSend() && isStillHere(),
          async showOutcome(outcome, isLate) {
            const isCorrectable =
              outcome.kind === 'refused' &&
              canCorrectCode() &&
              (isUnsent(outcome) || !(await isFinal(outcome)));
            if (isCorrectable && canCorrectCode()) {
              result = null;
              return resolve({ isDone: false, message: failureMessageOf(outcome, refused) });
            }
            finish({ areCodesUsed: outcome.kind === 'placed' });
            return showOutcome(outcome, isLate);
          },
        },
      );
      // `showOutcome` isn't called if nothing was sent, or if an earlier action is pending, whose
      // outcome is shown separately. The sheet has to close all the same.
      void result.then((outcome) => {
        if (!outcome || outcome.kind === 'busy') finish({ areCodesUsed: false });
      }, reject);
    });
  await verify(send);
  return result;
}
