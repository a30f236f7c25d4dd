import { type ApiResult, reasonOf, responseIsSuccess } from '@/net/http';
import { askForCodes, type CodeRequest } from './askForCodes';
import type { Factor, VerificationFields } from './VerificationItem';

interface SecurityCheck<T> extends Omit<CodeRequest<T>, 'submit'> {
  /** Sends what was typed. A refusal is shown, and the user can try again. */
  readonly submit: (
    fields: VerificationFields,
    factors: readonly Factor[],
  ) => Promise<ApiResult<T>>;
}

/**
 * For signing in, where there is no account yet: asks the user to prove who they are, and answers what
 * `submit` got once the exchange has agreed; null when the user gave up:
 *
 *     const passed = await verifySecurity({
 *       items: [{ type: 'email', account: 'a@b.c', operationType: '4', token }],
 *       submit: ({ emailCode }) => confirm(token, emailCode),
 *     });
 *
 * Whatever changes an account goes by `sendAndTell` with a `proof`.
 */
export async function verifySecurity<T>({
  submit,
  ...request
}: SecurityCheck<T>): Promise<ApiResult<T> | null> {
  const passed = await askForCodes<ApiResult<T>>({
    ...request,
    submit: async (fields, factors) => {
      const result = await submit(fields, factors);
      return responseIsSuccess(result)
        ? { isDone: true, data: result, spent: result.succ }
        : { isDone: false, message: reasonOf(result) };
    },
  });
  return passed?.data ?? null;
}
