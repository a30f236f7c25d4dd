import { anything } from '@/lib/read';
import { post } from '@/net/http';

const PATHS = {
  email: '/spot/api/v4/common/emailValidCode',
  mobile: '/spot/api/v4/common/smsValidCode',
};

interface CodeRequest {
  /** What the code is for, as the exchange numbers it. */
  readonly operationType: string;
  /** Of the session, or of what a guest has begun. */
  readonly token?: string | null | undefined;
  readonly countryCode?: string | undefined;
}

export const sendVerificationCode = (channel: 'email' | 'mobile', body: CodeRequest) =>
  post(PATHS[channel], { body: { ...body }, read: anything });
