import type { Action, Refusal } from '@/data/sending';
import { anything } from '@/lib/read';
import { failureMessageOf, isUndecided } from '@/net/http';
import { currentSession, isCurrentSession, refreshSignedInUser } from '@/session';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { endResendPauses } from '@/views/security/verification';
import { sendAndShowOutcome, showRefusalDialog, type Verification } from '@/views/sending';

type SecurityChange = Pick<
  Action<unknown>,
  | 'key'
  | 'awaits'
  | 'path'
  | 'body'
  | 'lookUp'
  | 'endsSession'
  | 'checkBeforeSending'
  | 'mayRepeat'
  | 'onLate'
  | 'onSearch'
> & { readonly verification?: Verification };

interface OutcomeHandlers {
  /** Message after a successful change. */
  readonly placed?: string;
  /**
   * Called with the reason for a refusal if the user is still on the page. Used by pages that have
   * their own fields for codes, and show the reason there.
   */
  readonly showProblem?: (reason: string) => unknown;
  readonly onRefused?: (refusal: Refusal) => unknown;
  /** Replaces the success message. Must resolve when the user has seen the outcome. */
  readonly onPlaced?: () => Promise<void>;
  readonly onUnknown?: () => Promise<void>;
}

/**
 * Changes a security setting of the account. Returns whether that succeeded. Only one change with
 * the same `key` can be pending. The key must therefore also name the target, such as the ID of a
 * passkey: users who discover an intruder must be able to remove several passkeys without waiting
 * for each response.
 */
export async function changeSecuritySetting(
  change: SecurityChange,
  { showProblem, ...handlers }: OutcomeHandlers = {},
): Promise<boolean> {
  const action = { read: anything, ...change };
  const isStillHere = createStillHereCheck();
  const outcome = await sendAndShowOutcome(action, {
    ...(showProblem && {
      onRefused(refusal: Refusal) {
        const reason = failureMessageOf(refusal);
        return isStillHere() ? showProblem(reason) : showRefusalDialog(action, reason);
      },
    }),
    ...handlers,
  });
  const isDone = outcome?.kind === 'placed';
  if (isDone) endResendPauses();
  if (isDone && !change.endsSession) void reloadUser();
  return isDone;
}

const RETRY_DELAY_MS = 3_000;
const MAX_TRIES = 10;

/**
 * Reloads the user's data, which other pages rely on. Otherwise they would ask users to link an
 * email address that they have just linked.
 */
async function reloadUser() {
  const session = currentSession();
  for (let tries = 0; tries < MAX_TRIES && isCurrentSession(session); tries++) {
    if (!isUndecided(await refreshSignedInUser())) return;
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
  }
}
