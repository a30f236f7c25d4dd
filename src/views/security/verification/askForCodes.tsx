import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { Verdict } from '@/views/sending';
import { endResendPauses } from './codes/resendTimes';
import type { Factor, VerificationFields, VerificationItem } from './VerificationItem';

export type SubmitFactors<T> = (
  fields: VerificationFields,
  factors: readonly Factor[],
) => Promise<Verdict<T>>;

export interface CodeRequest<T> {
  /** What is asked for, in this order. */
  readonly items: readonly VerificationItem[];
  /** Of the codes by mail and by phone one is enough: the user chooses which. */
  readonly eitherContact?: boolean | undefined;
  /** Sends what was typed, and says whether the sheet is done with it. */
  readonly submit: SubmitFactors<T>;
}

/** Asks for codes in a sheet. Answers what `submit` got at last; null when the user gave up. */
export async function askForCodes<T>(request: CodeRequest<T>): Promise<{ data: T } | null> {
  const parts = await whileLoading(loadOverlay(() => import('./sheet/VerificationSheet')));
  if (!parts) return null;
  let passed: { data: T } | null = null;
  let running: Promise<void> | undefined;
  let isOpen = true;
  const submit: SubmitFactors<T> = (fields, factors) => {
    const answer = request.submit(fields, factors);
    running = answer.then(
      (verdict) => {
        // Who has closed the sheet meanwhile reads it elsewhere.
        if (!verdict.isDone) return isOpen ? undefined : showToast(verdict.message);
        passed = { data: verdict.data };
        if (verdict.spent) endResendPauses();
      },
      () => {},
    );
    return answer;
  };
  await openOverlay<true>((control) => (
    <parts.VerificationSheet {...control} {...request} submit={submit} />
  ));
  isOpen = false;
  // The page below can go, and the sheet with it, before the answer is there: a sign-in may do that.
  await running;
  return passed;
}
