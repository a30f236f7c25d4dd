import { isUnsent, type Outcome } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import type { Proof, ProvenAction, SendProven, Verdict } from './Proof';
import { type Circumstances, sendNow } from './sendNow';
import type { Words } from './tellOutcome';

/**
 * Whoever mistypes a code can correct it; as soon as a request may have arrived, the questions end and
 * nothing is sent again.
 */
export async function proveAndSend<T>(
  proof: Proof,
  action: ProvenAction<T>,
  { refused, isFinal = () => false }: Words<T>,
  { owner, lateness, isWanted, tell }: Circumstances<T>,
): Promise<Outcome<T> | null> {
  let result: Promise<Outcome<T> | null> | null = null;

  const send: SendProven = (fields, canAskAgain = false) =>
    new Promise<Verdict>((answer, fail) => {
      const isOpen = watchPlace();
      let isAsking = canAskAgain;
      const end = (spent: boolean) => {
        isAsking = false;
        answer({ isDone: true, data: null, spent });
      };
      const mayCorrect = () => isAsking && isOpen();
      result = sendNow(
        {
          ...action,
          // What an action says of itself counts: some paths want a proof named in their own way.
          body: { ...fields, ...action.body },
          isTap: false,
          onLate(makesRoom) {
            if (makesRoom) end(false);
            action.onLate?.(makesRoom);
          },
          onSearch() {
            // For another try the codes still hold: if they have arrived, none is needed.
            end(!action.mayRepeat);
            action.onSearch?.();
          },
        },
        {
          owner,
          lateness,
          // Who has closed the sheet for codes has given up, too.
          isWanted: () => isWanted() && isOpen(),
          async tell(outcome, isLate) {
            const isCorrectable =
              outcome.kind === 'refused' &&
              mayCorrect() &&
              (isUnsent(outcome) || !(await isFinal(outcome)));
            if (isCorrectable && mayCorrect()) {
              result = null;
              return answer({ isDone: false, message: reasonOf(outcome, refused) });
            }
            end(outcome.kind === 'placed');
            return tell(outcome, isLate);
          },
        },
      );
      // Nothing is told of what hasn't left, or of the one before, which is told by itself.
      void result.then((outcome) => {
        if (!outcome || outcome.kind === 'busy') end(false);
      }, fail);
    });
  await proof(send);
  return result;
}
