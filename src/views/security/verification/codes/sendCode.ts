import { anything } from '@/lib/read';
import { type ApiResult, failure, post } from '@/net/http';
import { currentSession } from '@/session';
import { isContactFactor, type VerificationItem } from '../VerificationItem';

const PATHS = {
  email: '/spot/api/v4/common/emailValidCode',
  mobile: '/spot/api/v4/common/smsValidCode',
};

interface SendCodeBody {
  /** Number that the exchange gives to the purpose of the code. */
  readonly operationType: string | number;
  /** Token of the session, or of a pending sign-in, registration or password reset. */
  readonly token?: string | null | undefined;
  /** Email address that receives the code, if it isn't the account's own. */
  readonly email?: string;
  /** With `countryCode`: phone number that receives the code, if it isn't the account's own. */
  readonly mobile?: string;
  readonly countryCode?: string | undefined;
  readonly uaTime?: string;
  readonly securityInfo?: string;
}

export const sendVerificationCode = (channel: 'email' | 'mobile', body: SendCodeBody) =>
  post(PATHS[channel], { body: { ...body }, read: anything });

/** Returns whether the app can request a code for this item. */
export const canRequestCode = ({ type, operationType, sendCode }: VerificationItem) =>
  isContactFactor(type) && Boolean(operationType || sendCode);

export async function requestCode(item: VerificationItem): Promise<ApiResult<unknown>> {
  const { type, operationType, token = currentSession().token, sendCode } = item;
  if (sendCode) return sendCode();
  if (!operationType || !isContactFactor(type)) return failure('-1', '');
  return sendVerificationCode(type, { operationType, token });
}
