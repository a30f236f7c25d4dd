import { type Action, type Outcome, sendOnce, showMessageTo } from '@/data/sending';
import { log } from '@/platform/log';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { untilScreenSeen } from '@/ui-kit/Toast/untilAppVisible';
import type { trackLateResponse } from './trackLateResponse';

/** Shows that an action was not sent, because the user has left the page or it took too long. */
export function showActionNotSent(
  { lookUp }: Pick<Action<unknown>, 'lookUp'>,
  owner = currentSession().uid,
): void {
  log.debug(`Action not sent (${lookUp.kind}): the user has left the page, or it took too long`);
  void showMessageTo(owner, l10nTranslate('sending_dropped'), { title: lookUp.title() });
}

export interface SendingContext<T> {
  /** ID of the user who sent the action. Null if nobody is signed in. */
  readonly owner: string | null;
  readonly lateMessage: ReturnType<typeof trackLateResponse>;
  /**
   * Returns false if the user has left the page or sheet where they tapped. Nothing is sent then.
   */
  readonly shouldStillSend: () => boolean;
  /** `isLate` is true if the user has seen the message that the action is being checked. */
  readonly showOutcome: (outcome: Outcome<T>, isLate: boolean) => unknown;
}

/** Sends an action that needs no verification, or already contains it. */
export async function sendNow<T>(
  { checkBeforeSending, ...action }: Action<T>,
  { owner, lateMessage, shouldStillSend, showOutcome }: SendingContext<T>,
): Promise<Outcome<T> | null> {
  // The user may have left while the verification was being checked.
  if (!shouldStillSend()) {
    showActionNotSent(action, owner);
    return null;
  }
  let isLate = false;
  return sendOnce({
    ...action,
    ...(checkBeforeSending && {
      async checkBeforeSending() {
        try {
          // `checkBeforeSending` itself shows the reason.
          if (shouldStillSend() && !(await checkBeforeSending())) return false;
          if (shouldStillSend()) return true;
        } catch (error) {
          if (!(error instanceof UserLeftError)) throw error;
        }
        showActionNotSent(action, owner);
        return false;
      },
    }),
    onLate(canSendAgain) {
      isLate = true;
      lateMessage.show({ isSearching: false });
      action.onLate?.(canSendAgain);
    },
    onSearch() {
      isLate = true;
      lateMessage.show({ isSearching: true });
      action.onSearch?.();
    },
    showOutcome(outcome) {
      lateMessage.end();
      // Many pages display the outcome themselves, so wait until the user has had time to see it.
      return Promise.all([showOutcome(outcome, isLate), untilScreenSeen()]);
    },
  });
}
