/*
 * Verifies the user before an account is linked or unlinked. `verifyAsRequired` offers a passkey
 * first, with `verifyByRequiredCodes` as the alternative. The alternative loads the combinations
 * that the exchange accepts, picks one, and lets `itemsByCombination` translate it into inputs.
 * `verifyByCodes` then gets the inputs, a function that builds the request fields from the codes,
 * and `send`.
 */
import { type VerificationMethods, verificationMethodsOf } from '@/data/security';
import { anything } from '@/lib/read';
import { failureMessageOf, post, responseIsSuccess } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { VerificationItem } from '@/views/security/verification';
import type { Verification } from '@/views/sending';
import { verifyByCodes, verifyByPasskeyFirst } from '../changes/verifications';
import { type AcceptedVerifications, requestAcceptedVerifications } from './linkedAccounts';

const BY_PASSKEY = 'PASS_KEY';

/**
 * Nothing is sent until the returned function is called, so items can be built for combinations
 * that end up unused.
 */
const sendCode = (channel: 'email' | 'sms', purpose: number) => () =>
  post(`/customer/api/v5/common/${channel}ValidCode`, {
    body: { operationType: String(purpose) },
    read: anything,
  });

/** Returns which codes to ask for, by the exchange's name for each combination. */
function itemsByCombination(
  accepted: AcceptedVerifications,
  { email, mobile }: VerificationMethods,
) {
  // The purposes come from the exchange, or from the default in `linkedAccounts` if it sends none.
  // They are numbers there, but the items and requests take them as text.
  const { emailVerifyType, smsVerifyType } = accepted;
  const emailCode: VerificationItem = {
    type: 'email',
    account: email,
    operationType: String(emailVerifyType),
    sendCode: sendCode('email', emailVerifyType),
  };
  const phoneCode: VerificationItem = {
    type: 'mobile',
    account: mobile,
    operationType: String(smsVerifyType),
    sendCode: sendCode('sms', smsVerifyType),
  };
  const authenticatorCode: VerificationItem = { type: 'google' };
  // A new combination of the exchange needs an entry here under its exact name, or the user is
  // told that no known one is available. `autoSend` is added to copies, so the items in `EMAIL`
  // and `EMAIL_MOBILE` stay without it.
  const items: Readonly<Record<string, readonly VerificationItem[]>> = {
    GOOGLE_EMAIL: [{ ...emailCode, autoSend: true }, authenticatorCode],
    GOOGLE_MOBILE: [{ ...phoneCode, autoSend: true }, authenticatorCode],
    EMAIL_MOBILE: [emailCode, phoneCode],
    EMAIL: [emailCode],
    MOBILE_PASSWORD: [{ ...phoneCode, autoSend: true }, { type: 'password' }],
  };
  return items;
}

/** Asks for the codes that the exchange requires. */
const verifyByRequiredCodes: Verification = async (send) => {
  // Loaded anew for each verification, so the choice follows what the exchange accepts at that
  // moment.
  const accepted = await blockPageWhile(requestAcceptedVerifications());
  if (!responseIsSuccess(accepted)) return showToast(failureMessageOf(accepted));
  // The first name other than the passkey wins: `['PASS_KEY', 'MOBILE_PASSWORD']` leads to a phone
  // code and the password.
  const combination = accepted.data?.verifyType.find((name) => name !== BY_PASSKEY) ?? '';
  // The email address and phone number are read from the session at this point. A response without
  // data leaves `items` empty, which ends in the message below.
  const items =
    accepted.data &&
    itemsByCombination(accepted.data, verificationMethodsOf(currentSession().user))[combination];
  if (!items) return showToast(l10nTranslate('security_noKnownProof'));
  // The defaults fill in what the combination doesn't ask for. With `EMAIL`, only `emailValidCode`
  // carries an entered value, and the other three fields are empty strings.
  return verifyByCodes(
    items,
    ({ password = '', googleCode = '', emailCode = '', smsCode = '' }) => ({
      verifyType: combination,
      loginPwd: password,
      googleValidCode: googleCode,
      emailValidCode: emailCode,
      smsValidCode: smsCode,
    }),
  )(send);
};

/** Asks for a passkey, or for the codes that the exchange requires. */
export const verifyAsRequired = verifyByPasskeyFirst(
  'mine_personalThirdUnbindByOthers',
  (token) => ({ verifyType: BY_PASSKEY, token, passKeyToken: token }),
  verifyByRequiredCodes,
);
