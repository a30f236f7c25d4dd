import { deviceTime, type VerificationMethods, verificationMethodsOf } from '@/data/security';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { requireCaptcha } from '@/views/auth';
import { askForPasskey, SIGNED_IN_USER } from '@/views/security/passkeys';
import {
  askForCodes,
  type VerificationFields,
  type VerificationItem,
} from '@/views/security/verification';
import type { Verification, VerificationBody } from '@/views/sending';
import { CODE_PURPOSES } from './codePurposes';

/** Asks for codes in a sheet. `fieldsOf` converts them to the fields of the request. */
export const verifyByCodes =
  (
    items: readonly VerificationItem[],
    fieldsOf: (codes: VerificationFields) => VerificationBody = (codes) => codes,
  ): Verification =>
  (send) => {
    const canAskAgain = true;
    return askForCodes({ items, submit: (codes) => send(fieldsOf(codes), canAskAgain) });
  };

/**
 * Shows a captcha. For changes that a bot could attempt with a stolen session. Their codes are
 * typed on the page itself.
 */
export const verifyByCaptcha: Verification = async (send) => {
  const captcha = await requireCaptcha();
  if (captcha) await send({ ...captcha, uaTime: deviceTime() });
};

/** Asks for a passkey. Runs `otherWay` if the account has none, or if the user prefers that. */
export const verifyByPasskeyFirst =
  (
    otherWayText: string,
    fieldsOf: (token: string) => VerificationBody,
    otherWay: Verification,
  ): Verification =>
  async (send) => {
    const verification = await askForPasskey(SIGNED_IN_USER, l10nTranslate(otherWayText));
    if (verification === null) return;
    if (verification === 'otherWay') return otherWay(send);
    await send(fieldsOf(verification.token));
  };

/** Returns the strongest factor of the account. Its code alone is enough. */
function strongestFactorOf({
  hasAuthenticator,
  email,
  mobile,
}: VerificationMethods): VerificationItem {
  if (hasAuthenticator) return { type: 'google' };
  return email
    ? { type: 'email', account: email, operationType: CODE_PURPOSES.changePasskeys }
    : { type: 'mobile', account: mobile, operationType: CODE_PURPOSES.changePasskeys };
}

/**
 * Verification for changes of passkeys: another passkey (`validateType` 2), or the code of one
 * factor (`validateType` 1).
 */
export const verifyByOneFactor: Verification = (send) =>
  verifyByPasskeyFirst(
    'mine_passkeyOtherAuthMethod',
    (token) => ({ token, validateType: 2 }),
    verifyByCodes([strongestFactorOf(verificationMethodsOf(currentSession().user))], (codes) => ({
      ...codes,
      validateType: 1,
    })),
  )(send);
