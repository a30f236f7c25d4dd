import { type ApiResult, failure } from '@/net/http';
import { currentSession } from '@/session';
import type { VerificationItem } from '../VerificationItem';
import { sendVerificationCode } from './sendVerificationCode';

/** Whether it is about a code that the exchange sends, and the item says how. */
export const canRequestCode = ({ type, operationType, sendCode }: VerificationItem) =>
  (type === 'email' || type === 'mobile') && Boolean(operationType || sendCode);

export async function requestCode(item: VerificationItem): Promise<ApiResult<unknown>> {
  const { type, operationType, token = currentSession().token, sendCode } = item;
  if (sendCode) return sendCode();
  if (!operationType || (type !== 'email' && type !== 'mobile')) return failure('-1', '');
  return sendVerificationCode(type, { operationType, token });
}
