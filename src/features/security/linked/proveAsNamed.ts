/*
 * Provides the proof that linking and unlinking an account need. `proveAsNamed` starts with a
 * passkey and has `proveByNamedCodes` as the other way. That one asks the exchange for the
 * accepted combinations, looks up the matching inputs in `itemsOf`, and passes them to
 * `proveByCodes`, which receives `send` to go on with the change.
 */
import { type Protection, protectionOf } from '@/data/security';
import { anything } from '@/lib/read';
import { post, reasonOf, responseIsSuccess } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { VerificationItem } from '@/views/security/verification';
import type { Proof } from '@/views/sending';
import { proveByCodes, proveByPasskey } from '../changes/proofs';
import { type AcceptedProofs, requestAcceptedProofs } from './linkedAccounts';

const BY_PASSKEY = 'PASS_KEY';

/**
 * The outer call fixes channel and purpose. The request goes out when the returned function is
 * called.
 */
const sendCode = (channel: 'email' | 'sms', purpose: number) => () =>
  post(`/customer/api/v5/common/${channel}ValidCode`, {
    body: { operationType: String(purpose) },
    read: anything,
  });

/** The combinations by which the exchange names what it wants to see. */
function itemsOf(proofs: AcceptedProofs, { email, mobile }: Protection) {
  // The same purpose goes into the item and into the request for its code, so the two can't
  // differ.
  const { emailVerifyType, smsVerifyType } = proofs;
  const byMail: VerificationItem = {
    type: 'email',
    account: email,
    operationType: String(emailVerifyType),
    sendCode: sendCode('email', emailVerifyType),
  };
  const byPhone: VerificationItem = {
    type: 'mobile',
    account: mobile,
    operationType: String(smsVerifyType),
    sendCode: sendCode('sms', smsVerifyType),
  };
  const google: VerificationItem = { type: 'google' };
  // Indexed by the exchange's names for the combinations, such as `GOOGLE_EMAIL` for a mailed code
  // plus one from the authenticator. Other names give undefined. The copies keep `autoSend` out of
  // the shared `byMail` and `byPhone`.
  const items: Readonly<Record<string, readonly VerificationItem[]>> = {
    GOOGLE_EMAIL: [{ ...byMail, autoSend: true }, google],
    GOOGLE_MOBILE: [{ ...byPhone, autoSend: true }, google],
    EMAIL_MOBILE: [byMail, byPhone],
    EMAIL: [byMail],
    MOBILE_PASSWORD: [{ ...byPhone, autoSend: true }, { type: 'password' }],
  };
  return items;
}

/** The codes that the exchange names. */
const proveByNamedCodes: Proof = async (send) => {
  const accepted = await whileLoading(requestAcceptedProofs());
  // Returns before `send` is handed on, so a failed request leaves the account unchanged.
  if (!responseIsSuccess(accepted)) return showToast(reasonOf(accepted));
  // Skips the passkey, as this is the way without it. From `['PASS_KEY', 'EMAIL', 'EMAIL_MOBILE']`
  // it takes `EMAIL`, so the order of the exchange's list decides.
  const kind = accepted.data?.verifyType.find((name) => name !== BY_PASSKEY) ?? '';
  const items = accepted.data && itemsOf(accepted.data, protectionOf(currentSession().user))[kind];
  if (!items) return showToast(l10nTranslate('security_noKnownProof'));
  // `kind` is sent back as `verifyType`, so the exchange learns which combination the codes belong
  // to. Fields that weren't asked for stay empty.
  return proveByCodes(
    items,
    ({ password = '', googleCode = '', emailCode = '', smsCode = '' }) => ({
      verifyType: kind,
      loginPwd: password,
      googleValidCode: googleCode,
      emailValidCode: emailCode,
      smsValidCode: smsCode,
    }),
  )(send);
};

/** A passkey, or the codes that the exchange names. */
export const proveAsNamed = proveByPasskey(
  'mine_personalThirdUnbindByOthers',
  (token) => ({ verifyType: BY_PASSKEY, token, passKeyToken: token }),
  proveByNamedCodes,
);
