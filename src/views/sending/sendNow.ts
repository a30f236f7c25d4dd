import { type Action, type Outcome, sendOnce, showMessageTo } from '@/data/sending';
import { log } from '@/platform/log';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { untilScreenSeen } from '@/ui-kit/Toast/untilAppVisible';
import type { trackLateResponse } from './trackLateResponse';

/** Shows that an action was not sent, because the user has left the page or it took too long. */
export function showActionNotSent(
  { find }: Pick<Action<unknown>, 'find'>,
  owner = currentSession().uid,
): void {
  log.debug(`Action not sent: ${find.kind}, the user has left the page, or it took too long`);
  void showMessageTo(owner, l10nTranslate('sending_dropped'), { title: find.title() });
}

export interface SendingContext<T> {
  /** User who sent the action. Null for a guest. */
  readonly owner: string | null;
  readonly lateness: ReturnType<typeof trackLateResponse>;
  /**
   * Returns false if the user has left the page or sheet where they tapped. Nothing is sent then.
   */
  readonly isWanted: () => boolean;
  /** `isLate` is true if the user has seen the message that the action is being checked. */
  readonly tell: (outcome: Outcome<T>, isLate: boolean) => unknown;
}

/** Sends an action that needs no verification, or already contains it. */
export async function sendNow<T>(
  { checkBeforeSending, ...action }: Action<T>,
  { owner, lateness, isWanted, tell }: SendingContext<T>,
): Promise<Outcome<T> | null> {
  // The user may have left while the verification was being checked.
  if (!isWanted()) {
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
          if (isWanted() && !(await checkBeforeSending())) return false;
          if (isWanted()) return true;
        } catch (error) {
          if (!(error instanceof UserLeftError)) throw error;
        }
        showActionNotSent(action, owner);
        return false;
      },
    }),
    onLate(makesRoom) {
      isLate = true;
      lateness.say(false);
      action.onLate?.(makesRoom);
    },
    onSearch() {
      isLate = true;
      lateness.say(true);
      action.onSearch?.();
    },
    tell(outcome) {
      lateness.end();
      // Many pages display the outcome themselves, so wait until the user has had time to see it.
      return Promise.all([tell(outcome, isLate), untilScreenSeen()]);
    },
  });
}
