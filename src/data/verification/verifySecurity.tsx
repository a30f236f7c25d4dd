import { type ApiResult, responseIsSuccess } from '@/net/http';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { Factor, VerificationFields, VerificationItem } from './VerificationItem';

export type SubmitFactors<T> = (
  fields: VerificationFields,
  factors: readonly Factor[],
) => Promise<ApiResult<T>>;

interface SecurityCheck<T> {
  /** What is asked for, in this order. */
  readonly items: readonly VerificationItem[];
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
export async function verifySecurity<T>({
  items,
  submit,
}: SecurityCheck<T>): Promise<ApiResult<T> | null> {
  const parts = await loadOverlay(() => import('./sheet/VerificationSheet'));
  if (!parts) return null;
  let latest: Promise<ApiResult<T>> | null = null;
  const send: SubmitFactors<T> = (fields, factors) => {
    latest = submit(fields, factors);
    return latest;
  };
  await openOverlay<ApiResult<T>>((control) => (
    <parts.VerificationSheet {...control} items={items} submit={send} />
  ));
  // The page under the sheet may go before the answer is there, as it does when an account is changed.
  const answer = await (latest as Promise<ApiResult<T>> | null);
  return answer && responseIsSuccess(answer) ? answer : null;
}
