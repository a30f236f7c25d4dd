import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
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

/**
 * Asks for codes in a sheet. Answers what `submit` got at last; null when the user gave up: who closes the
 * sheet waits for no answer any more.
 */
export async function askForCodes<T>({ submit, ...request }: CodeRequest<T>) {
  const parts = await whileLoading(
    loadOverlay(() => import('./sheet/VerificationSheet'), { isHeld: true }),
  );
  if (!parts) return null;
  let passed: { data: T } | null = null;
  const send: SubmitFactors<T> = async (fields, factors) => {
    const verdict = await submit(fields, factors);
    if (!verdict.isDone) return verdict;
    passed = { data: verdict.data };
    if (verdict.spent) endResendPauses();
    return verdict;
  };
  await openOverlay<true>((control) => (
    <parts.VerificationSheet {...control} {...request} submit={send} />
  ));
  return passed as { data: T } | null;
}
