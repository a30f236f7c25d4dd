import { anything } from '@/lib/read';
import { type ApiResult, failure, post } from '@/net/http';
import { currentSession } from '@/session';
import { isContact, type VerificationItem } from '../VerificationItem';

const PATHS = {
  email: '/spot/api/v4/common/emailValidCode',
  mobile: '/spot/api/v4/common/smsValidCode',
};

interface CodeRequest {
  /** What the code is for, as the exchange numbers it. */
  readonly operationType: string | number;
  /** Of the session, or of what a guest has begun. */
  readonly token?: string | null | undefined;
  /** Where it goes, if not to the account's own address or number. */
  readonly email?: string;
  readonly countryCode?: string | undefined;
  readonly mobile?: string;
  readonly uaTime?: string;
  readonly securityInfo?: string;
}

export const sendVerificationCode = (channel: 'email' | 'mobile', body: CodeRequest) =>
  post(PATHS[channel], { body: { ...body }, read: anything });

/** Whether it is about a code that the exchange sends, and the item says how. */
export const canRequestCode = ({ type, operationType, sendCode }: VerificationItem) =>
  isContact(type) && Boolean(operationType || sendCode);

export async function requestCode(item: VerificationItem): Promise<ApiResult<unknown>> {
  const { type, operationType, token = currentSession().token, sendCode } = item;
  if (sendCode) return sendCode();
  if (!operationType || !isContact(type)) return failure('-1', '');
  return sendVerificationCode(type, { operationType, token });
}
