import type { Action, Outcome } from '@/data/sending';
import { type ApiResult, failure } from '@/net/http';
import { sendAndTell } from '../../sending';
import { type GuardedAction, verifyAction } from './verifyAction';

/**
 * The questions about who somebody is end with this: what has come of it is told elsewhere. `succ`
 * says whether the codes are used up.
 */
const ended = (succ: boolean): ApiResult<null> => ({ ...failure('0', ''), succ });

type Refusal = Extract<Outcome, { kind: 'refused' }>;

interface Words extends Omit<Parameters<typeof sendAndTell>[1], 'onRefused'> {
  /** Tells refusals that no other code mends: the caller answers them. */
  readonly isFinal?: (refusal: Refusal) => boolean | Promise<boolean>;
}

/**
 * `sendAndTell` for what needs proof. Whoever mistypes a code can correct it; as soon as a request may
 * have arrived, nothing is sent again. Null when the user gave up, and nothing has left.
 */
export async function proveAndSend<T>(
  guarded: GuardedAction,
  action: Action<T>,
  { isFinal, ...words }: Words,
): Promise<Outcome<T> | null> {
  const answerOf = async (outcome: Outcome | null): Promise<ApiResult<null>> =>
    outcome?.kind === 'refused' && !(await isFinal?.(outcome))
      ? failure(outcome.code, outcome.message)
      : ended(outcome?.kind === 'placed' || outcome?.kind === 'unknown');
  const { body, alike = JSON.stringify(body) } = action;
  let sent: Promise<Outcome<T> | null> | null = null;

  const passed = await verifyAction(guarded, (proof) => {
    return new Promise<ApiResult<null>>((answer) => {
      const proven: Action<T> = {
        ...action,
        alike,
        body: { ...body, ...proof },
        // While its record is looked for, the user isn't kept before the codes.
        onSearch: () => answer(ended(true)),
      };
      sent = sendAndTell(proven, { ...words, onRefused: () => {} });
      void sent.then(answerOf).then(answer);
    });
  });
  return passed && sent;
}
