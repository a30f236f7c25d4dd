import { type ApiResult, responseIsSuccess } from '@/net/http';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { endResendPauses } from './codes/resendTimes';
import type { Factor, VerificationFields, VerificationItem } from './VerificationItem';

export type SubmitFactors<T> = (
  fields: VerificationFields,
  factors: readonly Factor[],
) => Promise<ApiResult<T>>;

export interface SecurityCheck<T> {
  /** What is asked for, in this order. */
  readonly items: readonly VerificationItem[];
  /** Of the codes by mail and by phone one is enough: the user chooses which. */
  readonly eitherContact?: boolean | undefined;
  /** Sends what was typed. A refusal is shown, and the user can try again. */
  readonly submit: SubmitFactors<T>;
}

/**
 * Asks the user to prove who they are, and answers what `submit` got once the exchange has agreed;
 * null when the user gave up:
 *
 *     const passed = await verifySecurity({
 *       items: [{ type: 'email', account: 'a@b.c', operationType: '4', token }],
 *       submit: ({ emailCode }) => confirm(token, emailCode),
 *     });
 */
export async function verifySecurity<T>(check: SecurityCheck<T>): Promise<ApiResult<T> | null> {
  const parts = await loadOverlay(() => import('./sheet/VerificationSheet'));
  if (!parts) return null;
  let passed: ApiResult<T> | null = null;
  let running: Promise<void> | undefined;
  const submit: SubmitFactors<T> = (fields, factors) => {
    const answer = check.submit(fields, factors);
    running = answer.then(
      (result) => {
        if (!responseIsSuccess(result)) return;
        passed = result;
        if (result.succ) endResendPauses();
      },
      () => {},
    );
    return answer;
  };
  await openOverlay<ApiResult<T>>((control) => (
    <parts.VerificationSheet {...control} {...check} submit={submit} />
  ));
  // The page below can go, and the sheet with it, before the answer is there: a sign-in may do that.
  await running;
  return passed;
}
