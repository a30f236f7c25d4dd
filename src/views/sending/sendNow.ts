import { type Action, type Outcome, sayTo, sendOnce } from '@/data/sending';
import { log } from '@/platform/log';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import { untilSeen } from '@/ui-kit/Toast/untilInSight';
import type { watchLateness } from './watchLateness';

/** For who had agreed, and was gone before anything could leave. */
export function tellDropped(
  { find }: Pick<Action<unknown>, 'find'>,
  owner = currentSession().uid,
): void {
  log.debug(`not sent: ${find.kind}, its user has gone, or it was too late`);
  void sayTo(owner, l10nTranslate('sending_dropped'), { title: find.title() });
}

export interface Circumstances<T> {
  /** Who has tapped; null for a guest. */
  readonly owner: string | null;
  readonly lateness: ReturnType<typeof watchLateness>;
  /** False once the user has left what he tapped on: then nothing leaves any more. */
  readonly isWanted: () => boolean;
  /** `isLate`: he has read that it is being checked. */
  readonly tell: (outcome: Outcome<T>, isLate: boolean) => unknown;
}

/** Sends what needs no proof, or has one. */
export async function sendNow<T>(
  { mayLeave, ...action }: Action<T>,
  { owner, lateness, isWanted, tell }: Circumstances<T>,
): Promise<Outcome<T> | null> {
  // A proof can take long to be looked at.
  if (!isWanted()) {
    tellDropped(action, owner);
    return null;
  }
  let isLate = false;
  return sendOnce({
    ...action,
    ...(mayLeave && {
      async mayLeave() {
        try {
          // It says itself why nothing may leave.
          if (isWanted() && !(await mayLeave())) return false;
          if (isWanted()) return true;
        } catch (error) {
          if (!(error instanceof HasGone)) throw error;
        }
        tellDropped(action, owner);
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
      // Many screens show by themselves what came of it.
      return Promise.all([tell(outcome, isLate), untilSeen()]);
    },
  });
}
