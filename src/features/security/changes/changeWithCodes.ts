import { type ApiResult, failure } from '@/net/http';
import {
  type VerificationFields,
  type VerificationItem,
  verifySecurity,
} from '@/views/security/verification';
import { type Change, watchChange } from './sendChange';

/** The sheet has nothing more to ask: what has come of the change is told elsewhere. */
const ENDED: ApiResult<null> = { ...failure('0', ''), succ: true };

/**
 * Asks for codes in a sheet and sends the change with them. Whoever mistypes one can correct it; as
 * soon as the request may have arrived, nothing is sent again. Answers whether it has come about.
 */
export async function changeWithCodes(
  items: readonly VerificationItem[],
  changeWith: (codes: VerificationFields) => Change,
): Promise<boolean> {
  let sent = Promise.resolve(false);
  await verifySecurity({
    items,
    submit: (codes) =>
      new Promise<ApiResult<null>>((answer) => {
        sent = watchChange(changeWith(codes), {
          onRefused: (message) => answer(failure('-1', message)),
          onSearch: () => answer(ENDED),
        });
        void sent.then(() => answer(ENDED));
      }),
  });
  return sent;
}
