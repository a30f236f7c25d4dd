import { type Action, type Outcome, sendOnce } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { untilInSight } from '@/ui-kit/Toast/untilInSight';
import type { SayLate } from './watchLateness';

/** For who had agreed, and was gone before anything could leave. */
export const tellDropped = () => showToast(l10nTranslate('sending_dropped'));

export interface Circumstances<T> {
  readonly sayLate: SayLate;
  /** False once the user has left what he tapped on: then nothing leaves any more. */
  readonly isWanted: () => boolean;
  readonly tell: (outcome: Outcome<T>) => unknown;
}

/** Sends what needs no proof, or has one. */
export const sendNow = <T>(
  { mayLeave, ...action }: Action<T>,
  { sayLate, isWanted, tell }: Circumstances<T>,
): Promise<Outcome<T> | null> =>
  sendOnce({
    ...action,
    ...(mayLeave && {
      async mayLeave() {
        try {
          // Who is told no hears why.
          if (isWanted() && !(await mayLeave())) return false;
          if (isWanted()) return true;
        } catch (error) {
          if (!(error instanceof HasGone)) throw error;
        }
        tellDropped();
        return false;
      },
    }),
    onLate(makesRoom) {
      sayLate(false);
      action.onLate?.(makesRoom);
    },
    onSearch() {
      sayLate(true);
      action.onSearch?.();
    },
    // Many screens show by themselves what came of it: behind another app nobody reads that.
    tell: (outcome) => Promise.all([tell(outcome), untilInSight()]),
  });
