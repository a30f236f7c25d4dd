import { type Protection, protectionOf, uaTime } from '@/data/security';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { requireCaptcha } from '@/views/auth';
import { askForPasskey } from '@/views/security/passkeys';
import {
  askForCodes,
  type VerificationFields,
  type VerificationItem,
} from '@/views/security/verification';
import type { Proof, ProofFields } from '@/views/sending';

/** Codes that a sheet asks for; `fieldsOf` names them as the request wants them. */
export const proveByCodes =
  (
    items: readonly VerificationItem[],
    fieldsOf: (codes: VerificationFields) => ProofFields = (codes) => codes,
  ): Proof =>
  (send) =>
    askForCodes({ items, submit: (codes) => send(fieldsOf(codes), true) });

/** For changes that a program with a stolen session would try. Their codes stand on the page. */
export const proveByCaptcha: Proof = async (send) => {
  const captcha = await requireCaptcha();
  if (captcha) await send({ ...captcha, uaTime: uaTime() });
};

/** A passkey; or, where there is none or the user prefers it, what `otherWay` asks for. */
export const proveByPasskey =
  (otherWayText: string, fieldsOf: (token: string) => ProofFields, otherWay: Proof): Proof =>
  async (send) => {
    const proof = await askForPasskey(null, l10nTranslate(otherWayText));
    if (proof === null) return;
    if (proof === 'otherWay') return otherWay(send);
    await send(fieldsOf(proof.token));
  };

const PURPOSE = '50';

/** One code is enough: that of the strongest factor that the account has. */
function factorOf({ hasAuthenticator, email, mobile }: Protection): VerificationItem {
  if (hasAuthenticator) return { type: 'google' };
  return email
    ? { type: 'email', account: email, operationType: PURPOSE }
    : { type: 'mobile', account: mobile, operationType: PURPOSE };
}

/** For changes of the passkeys themselves. */
export const proveByOneFactor: Proof = (send) =>
  proveByPasskey(
    'mine_passkeyOtherAuthMethod',
    (token) => ({ token, validateType: 2 }),
    proveByCodes([factorOf(protectionOf(currentSession().user))], (codes) => ({
      ...codes,
      validateType: 1,
    })),
  )(send);
