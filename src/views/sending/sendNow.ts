import { type Action, type Outcome, sendOnce } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { watchPlace } from '@/ui-kit/LoadingOverlay/watchPlace';
import { HasLeft } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { untilInSight } from '@/ui-kit/Toast/untilInSight';
import type { Named } from './tellOutcome';
import type { SayLate } from './watchLateness';

const endsIfLeft = (error: unknown): false => {
  if (error instanceof HasLeft) return false;
  throw error;
};

interface Circumstances<T> {
  readonly sayLate: SayLate;
  /**
   * False once the user has gone back from what is held. What follows by itself has none, and leaves
   * wherever he is.
   */
  readonly isWanted?: (() => boolean) | undefined;
  readonly tell: (outcome: Outcome<T>, named: Named) => unknown;
}

/** Sends what needs no proof, or has one, unless the user has left before it could leave. */
export async function sendNow<T>(
  action: Action<T>,
  { sayLate, isWanted, tell }: Circumstances<T>,
): Promise<Outcome<T> | null> {
  const { mayLeave } = action;
  const hasStayed = watchPlace();
  const isHere = () => !isWanted || (hasStayed() && isWanted());
  let isLate = false;
  const named: Named = (text) =>
    text && (isLate || !hasStayed()) ? `${action.find.title()}: ${text}` : text;
  return sendOnce({
    ...action,
    ...(mayLeave && {
      async mayLeave() {
        const isAgreed = isHere() && (await mayLeave().catch(endsIfLeft));
        if (!isHere()) showToast(l10nTranslate('sending_dropped'));
        return isAgreed && isHere();
      },
    }),
    onLate(makesRoom) {
      isLate = true;
      sayLate(false);
      action.onLate?.(makesRoom);
    },
    onSearch() {
      isLate = true;
      sayLate(true);
      action.onSearch?.();
    },
    // Many screens show by themselves what came of it: behind another app nobody reads that.
    tell: (outcome) => Promise.all([tell(outcome, named), untilInSight()]),
  });
}
