import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { VerificationResult } from '@/views/sending';
import { endResendPauses } from './codes/resendTimes';
import type { VerificationFactor, VerificationFields, VerificationItem } from './VerificationItem';

export type SubmitFactors<T> = (
  fields: VerificationFields,
  factors: readonly VerificationFactor[],
) => Promise<VerificationResult<T>>;

export interface CodeRequest<T> {
  /** Factors to ask for, in this order. */
  readonly items: readonly VerificationItem[];
  /** Asks for a code by email or by phone, not for both. The user chooses which. */
  readonly eitherContact?: boolean | undefined;
  /** Sends the entered codes. Returns whether the sheet can close, or what was wrong. */
  readonly submit: SubmitFactors<T>;
}

/**
 * Asks for codes in a sheet. Resolves to the data that `submit` returned, or to null if the user
 * closed the sheet before that.
 */
export async function askForCodes<T>({ submit, ...request }: CodeRequest<T>) {
  const module = await blockPageWhile(
    loadOverlay(() => import('./sheet/VerificationSheet'), { isPageBlocked: true }),
  );
  if (!module) return null;
  let passed: { data: T } | null = null;
  const send: SubmitFactors<T> = async (fields, factors) => {
    const result = await submit(fields, factors);
    if (!result.isDone) return result;
    passed = { data: result.data };
    if (result.areCodesUsed) endResendPauses();
    return result;
  };
  await openOverlay<true>((control) => (
    <module.VerificationSheet {...control} {...request} submit={send} />
  ));
  return passed as { data: T } | null;
}
