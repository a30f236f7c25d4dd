import type { Action, Refusal } from '@/data/sending';
import { anything } from '@/lib/read';
import { isUnanswered, reasonOf } from '@/net/http';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { endResendPauses } from '@/views/security/verification';
import { type Proof, sendAndTell, tellGravely } from '@/views/sending';

type Change = Pick<
  Action<unknown>,
  | 'key'
  | 'awaits'
  | 'path'
  | 'body'
  | 'find'
  | 'endsSession'
  | 'mayLeave'
  | 'mayRepeat'
  | 'onLate'
  | 'onSearch'
> & { readonly proof?: Proof };

interface Words {
  readonly placed?: string;
  /** For codes that stand on the page: says there what is wrong, to who is still at it. */
  readonly refuse?: (reason: string) => unknown;
  readonly onRefused?: (refusal: Refusal) => unknown;
  /** For whom shows that it is done by himself: ends when it has been read. */
  readonly onPlaced?: () => Promise<void>;
  readonly onUnknown?: () => Promise<void>;
}

/**
 * Changes how the account is protected. Whoever finds a stranger in it waits for no lost change of something
 * else: the key names the change, and what is changed. Answers whether it has come about.
 */
export async function changeProtection(
  change: Change,
  { refuse, ...words }: Words = {},
): Promise<boolean> {
  const action = { read: anything, ...change };
  const isHere = watchPlace();
  const outcome = await sendAndTell(action, {
    ...(refuse && {
      onRefused(refusal: Refusal) {
        const reason = reasonOf(refusal);
        return isHere() ? refuse(reason) : tellGravely(action, reason);
      },
    }),
    ...words,
  });
  const isDone = outcome?.kind === 'placed';
  if (isDone) endResendPauses();
  if (isDone && !change.endsSession) void learnWhatHolds();
  return isDone;
}

const PAUSE_MS = 3_000;
const MOST_TRIES = 10;

/** Other pages go by it: whoever has just linked an address isn't asked to do that. */
async function learnWhatHolds() {
  const session = currentSession();
  for (let tries = 0; tries < MOST_TRIES && isCurrent(session); tries++) {
    if (!isUnanswered(await refreshSignedInUser())) return;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}
