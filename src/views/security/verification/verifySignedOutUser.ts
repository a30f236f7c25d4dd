import { type ApiResult, failureMessageOf, responseIsSuccess } from '@/net/http';
import { askForCodes, type CodeRequest } from './askForCodes';
import type { VerificationFactor, VerificationFields } from './VerificationItem';

interface VerificationRequest<T> extends Omit<CodeRequest<T>, 'submit'> {
  /**
   * Sends the entered codes. If the exchange refuses them, the reason is shown and the user can try
   * again.
   */
  readonly submit: (
    fields: VerificationFields,
    factors: readonly VerificationFactor[],
  ) => Promise<ApiResult<T>>;
}

/**
 * Verifies a user who isn't signed in yet. Resolves to the result of `submit` once the exchange
 * accepts the codes, or to null if the user closes the sheet:
 *
 *     const passed = await verifySignedOutUser({
 *       items: [{ type: 'email', account: 'a@b.c', operationType: '4', token }],
 *       submit: ({ emailCode }) => confirm(token, emailCode),
 *     });
 *
 * To change something in an account, use `sendAndShowOutcome` with a `verification` instead.
 */
export async function verifySignedOutUser<T>({
  submit,
  ...request
}: VerificationRequest<T>): Promise<ApiResult<T> | null> {
  const passed = await askForCodes<ApiResult<T>>({
    ...request,
    submit: async (fields, factors) => {
      const result = await submit(fields, factors);
      return responseIsSuccess(result)
        ? { isDone: true, data: result, areCodesUsed: result.succ }
        : { isDone: false, message: failureMessageOf(result) };
    },
  });
  return passed?.data ?? null;
}
