import { flag, optional, orElse, type Reader, record, text } from '@/lib/read';
import { page } from '../PageRow';
import { oneOf } from '../readers';

export interface LoginPrefill {
  readonly accountType: 'email' | 'mobile';
  readonly email: string;
  readonly mobile: string;
  readonly countryCode: string;
}

const prefill = record<LoginPrefill>({
  accountType: orElse(oneOf('email', 'mobile'), 'mobile'),
  email: optional(text, ''),
  mobile: optional(text, ''),
  countryCode: optional(text, ''),
});

/** Of use only with the account that its type names. */
const usablePrefill: Reader<LoginPrefill | null> = (value) => {
  const account = prefill(value);
  return account[account.accountType] ? account : null;
};

const thirdAuthType = oneOf('google', 'telegram', 'apple');

export const signInPages = {
  '/login': page({
    transition: 'slideUp',
    undisturbed: true,
    takes: { autoOpenRegister: orElse(flag, false), loginPrefill: orElse(usablePrefill, null) },
  }),
  '/resetPassword': page({
    takes: {
      prefillAccount: optional(text, ''),
      accountType: optional(oneOf('email', 'mobile')),
      countryCode: optional(text, ''),
    },
  }),
  '/resetNewPassword': page({ needs: { token: text } }),
  '/scanLogin': page({
    undisturbed: true,
    takes: {
      qrcodeId: optional(text, ''),
      ipAddress: optional(text, ''),
      equipment: optional(text, ''),
    },
  }),
  '/authLoginPasswordScreen': page({}),
  '/authRegisterScreen': page({ takes: { canBackLogin: orElse(flag, true) } }),
  '/authLoginThirdScreen': page({ needs: { pendingToken: text, thirdAuthType } }),
  '/authRegisterThirdScreen': page({ needs: { pendingToken: text, thirdAuthType } }),
  '/authEmailRegisterThirdScreen': page({
    needs: { pendingToken: text, email: text, thirdAuthType },
  }),
  '/authThirdBindScreen': page({
    needs: { pendingToken: text, thirdAuthType },
    takes: { email: optional(text) },
  }),
  '/authTelegramLoginHtmlScreen': page({
    needs: { title: text, botId: text, redirectUrl: text, origin: text },
  }),
};
