import type { Outcome } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { watchPlace } from '@/ui-kit/LoadingOverlay/watchPlace';
import type { Proof, ProvenAction, SendProven, Verdict } from './Proof';
import { sendNow } from './sendNow';
import { tellOutcome, type Words } from './tellOutcome';
import type { SayLate } from './watchLateness';

interface Circumstances {
  readonly sayLate: SayLate;
  /** False once the user has gone back from what is held. */
  readonly isWanted: () => boolean;
}

/**
 * Whoever mistypes a code can correct it; as soon as a request may have arrived, the questions end and
 * nothing is sent again.
 */
export async function proveAndSend<T>(
  proof: Proof,
  action: ProvenAction<T>,
  words: Words<T>,
  { sayLate, isWanted }: Circumstances,
): Promise<Outcome<T> | null> {
  const { isFinal = () => false } = words;
  const isHere = watchPlace();
  let result: Promise<Outcome<T> | null> | null = null;

  const send: SendProven = (fields, stillAsks) =>
    new Promise<Verdict>((answer, fail) => {
      let isAsking = true;
      const end = (spent: boolean) => {
        isAsking = false;
        answer({ isDone: true, data: null, spent });
      };
      const mayCorrect = () => isAsking && stillAsks?.() === true;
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
          sayLate,
          // Who has closed the sheet has given up, too.
          isWanted: () => isWanted() && stillAsks?.() !== false,
          async tell(outcome, named) {
            const isRefused = outcome.kind === 'refused';
            if (isRefused && mayCorrect() && !(await isFinal(outcome)) && mayCorrect()) {
              result = null;
              return answer({ isDone: false, message: reasonOf(outcome, words.refused) });
            }
            end(outcome.kind === 'placed');
            return tellOutcome(outcome, action, words, { named, isHere: isHere() });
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
