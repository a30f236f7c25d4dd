import { flag, flagOrFalse, oneOf, optional, orElse, type Reader, record, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { passedObject } from '../readers';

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

/** Returns null if the account that `accountType` names is missing. */
const usablePrefill: Reader<LoginPrefill | null> = (value) => {
  const account = prefill(value);
  return account[account.accountType] ? account : null;
};

/** The user enters an account or a password on these pages. */
const undisturbed = true;

const thirdAuthType = oneOf('google', 'telegram', 'apple');

export const signInPages = {
  '/login': page({
    transition: 'slideUp',
    undisturbed,
    takes: { autoOpenRegister: flagOrFalse, loginPrefill: orElse(usablePrefill, null) },
  }),
  '/resetPassword': page({
    undisturbed,
    takes: {
      prefillAccount: optional(text, ''),
      accountType: optional(oneOf('email', 'mobile')),
      countryCode: optional(text, ''),
    },
  }),
  '/resetNewPassword': page({
    undisturbed,
    needs: { token: text },
    takes: { account: optional(text, '') },
  }),
  // Opens only after the user has scanned a QR code and the exchange has identified the device that
  // shows it. A URL can't open it.
  '/scanLogin': page({ undisturbed, needs: { qrcodeId: text, ipAddress: text, equipment: text } }),
  '/authLoginPasswordScreen': page({ undisturbed }),
  '/authRegisterScreen': page({
    undisturbed,
    takes: { canBackLogin: orElse(flag, true), account: orElse(usablePrefill, null) },
  }),
  '/authLoginThirdScreen': page({ undisturbed, needs: { pendingToken: text, thirdAuthType } }),
  '/authRegisterThirdScreen': page({ undisturbed, needs: { pendingToken: text, thirdAuthType } }),
  '/authEmailRegisterThirdScreen': page({
    undisturbed,
    needs: { pendingToken: text, email: text, thirdAuthType },
  }),
  '/authThirdBindScreen': page({
    undisturbed,
    needs: { pendingToken: text, thirdAuthType },
    takes: { email: optional(text) },
  }),
  '/authTelegramLoginHtmlScreen': page({
    undisturbed,
    needs: { title: text, botId: text, redirectUrl: text, origin: text },
    returns: passedObject('telegramUser'),
  }),
};
