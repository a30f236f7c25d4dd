import type { Action, Refusal } from '@/data/sending';
import { anything } from '@/lib/read';
import { refreshSignedInUser } from '@/session';
import { endResendPauses } from '@/views/security/verification';
import { type Proof, sendAndTell } from '@/views/sending';

type Change = Pick<
  Action<unknown>,
  'path' | 'body' | 'find' | 'endsSession' | 'mayLeave' | 'mayRepeat' | 'onLate' | 'onSearch'
> & {
  /** For what doesn't wait for the other changes. */
  readonly key?: string;
  readonly proof?: Proof;
};

interface Words {
  /** Shows what the exchange has against it, where that isn't a short message. */
  readonly onRefused?: (refusal: Refusal) => unknown;
  /** For whom shows that it is done by himself: ends when it has been read. */
  readonly onPlaced?: () => Promise<void>;
}

/** Changes how the account is protected, one thing at a time. Answers whether it has come about. */
export async function changeProtection(change: Change, words: Words = {}): Promise<boolean> {
  const action = { key: 'protection', read: anything, ...change };
  const outcome = await sendAndTell(action, words);
  const isDone = outcome?.kind === 'placed';
  if (isDone) endResendPauses();
  if (isDone && !change.endsSession) await refreshSignedInUser();
  return isDone;
}
