/*
 * Sends a change to the account together with proof of who the user is. A passkey is asked for
 * first. If the user takes the other way, the exchange is asked which combinations it accepts,
 * `itemsOf` turns the chosen one into inputs, and `changeWithCodes` gets these with a function
 * that adds the entered codes to the request.
 */
import { type Protection, protectionOf } from '@/data/security';
import { anything } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { askForPasskey } from '@/views/security/passkeys';
import type { VerificationItem } from '@/views/security/verification';
import { changeWithCodes } from '../changes/changeWithCodes';
import { type Change, sendChange } from '../changes/sendChange';
import { type AcceptedProofs, requestAcceptedProofs } from './linkedAccounts';

const BY_PASSKEY = 'PASS_KEY';

/**
 * Returns a function, so that building the items doesn't send a code yet.
 */
const sendCode = (channel: 'email' | 'sms', purpose: number) => () =>
  post(`/customer/api/v5/common/${channel}ValidCode`, {
    body: { operationType: String(purpose) },
    read: anything,
  });

/** The combinations by which the exchange names what it wants to see. */
function itemsOf(proofs: AcceptedProofs, { email, mobile }: Protection) {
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
  // The keys have to match the exchange's names exactly. A name that isn't listed gives undefined,
  // which the caller handles. `autoSend` is set on copies, so `EMAIL` and `EMAIL_MOBILE` use items
  // without it.
  const items: Readonly<Record<string, readonly VerificationItem[]>> = {
    GOOGLE_EMAIL: [{ ...byMail, autoSend: true }, google],
    GOOGLE_MOBILE: [{ ...byPhone, autoSend: true }, google],
    EMAIL_MOBILE: [byMail, byPhone],
    EMAIL: [byMail],
    MOBILE_PASSWORD: [{ ...byPhone, autoSend: true }, { type: 'password' }],
  };
  return items;
}

/** Proven with a passkey, or with the codes that the exchange names. */
export async function changeWithNamedProof(change: Change): Promise<boolean> {
  const proof = await askForPasskey(null, l10nTranslate('mine_personalThirdUnbindByOthers'));
  if (proof === null) return false;
  // The order of the spreads matters: `change.body` may replace `verifyType`, and the proof in
  // `fields` replaces both.
  const provenBy = (verifyType: string, fields: object): Change => ({
    ...change,
    body: { verifyType, ...change.body, ...fields },
  });
  if (proof !== 'otherWay') {
    const { token } = proof;
    // The exchange gets the same token under two names.
    return sendChange(provenBy(BY_PASSKEY, { token, passKeyToken: token }));
  }

  const accepted = await whileLoading(requestAcceptedProofs());
  if (!responseIsSuccess(accepted)) {
    showToast(accepted.msg);
    return false;
  }
  // Takes the first combination that isn't the passkey, which was already offered above:
  // `['PASS_KEY', 'GOOGLE_EMAIL']` gives `GOOGLE_EMAIL`.
  const kind = accepted.data?.verifyType.find((name) => name !== BY_PASSKEY) ?? '';
  const items = accepted.data && itemsOf(accepted.data, protectionOf(currentSession().user))[kind];
  // Reached if the response has no data, accepts only the passkey or names a combination that
  // `itemsOf` doesn't list.
  if (!items) {
    showToast(l10nTranslate('security_noKnownProof'));
    return false;
  }
  // Inputs that the combination doesn't include are sent as empty strings, so the body has the
  // same fields for each combination.
  return changeWithCodes(
    items,
    ({ password = '', googleCode = '', emailCode = '', smsCode = '' }) =>
      provenBy(kind, {
        loginPwd: password,
        googleValidCode: googleCode,
        emailValidCode: emailCode,
        smsValidCode: smsCode,
      }),
  );
}
