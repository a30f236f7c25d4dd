import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { authenticatorSecret } from '../auth/authenticator';
import { checkPassword } from '../auth/password';
import {
  findAccountLinkedTo,
  findLinkedThirdPartyAccount,
  link,
  pendingThirdPartyAccount,
  type Service,
  unlink,
} from '../auth/thirdPartyAccounts';
import { passkeysOf, redeemPasskeyToken } from './passkeys/webAuthn';
import { checkAndUseCodes, ownEmail, ownMobile } from './requiredCodes';

const TITLES = { google: 'Google', apple: 'Apple', telegram: 'Telegram' } as const;
const SERVICES = ['google', 'apple', 'telegram'] as const;

export const linkedAccounts = ({ exchange, account }: SignedInCall) =>
  SERVICES.map((service) => {
    const thirdPartyAccount = findLinkedThirdPartyAccount(exchange, account, service);
    return {
      thirdLoginType: service.toUpperCase(),
      binding: thirdPartyAccount !== null,
      title: TITLES[service],
      icon: `assets/images/third_bind_${service}.svg`,
      account: thirdPartyAccount?.name ?? null,
    };
  });

/** Purpose of the codes for linking or unlinking an account. */
const CODE_PURPOSE = '81';

/**
 * Returns the combination of codes that the user has to enter, depending on the factors that the
 * account has.
 */
function combinationOf(call: SignedInCall): string {
  const hasAuthenticator = authenticatorSecret(call.exchange, call.account) !== null;
  const [email, mobile] = [ownEmail(call), ownMobile(call)];
  if (hasAuthenticator && email) return 'GOOGLE_EMAIL';
  if (hasAuthenticator) return 'GOOGLE_MOBILE';
  if (email && mobile) return 'EMAIL_MOBILE';
  return email ? 'EMAIL' : 'MOBILE_PASSWORD';
}

export const acceptedVerifications = (call: SignedInCall) => ({
  verifyType: [
    ...(passkeysOf(call.exchange, call.account).length > 0 ? ['PASS_KEY'] : []),
    combinationOf(call),
  ],
  emailVerifyType: Number(CODE_PURPOSE),
  smsVerifyType: Number(CODE_PURPOSE),
});

function checkLinkVerification(call: SignedInCall) {
  const { exchange, account, body } = call;
  const verifyType = textField(body, 'verifyType');
  if (verifyType === 'PASS_KEY') {
    if (redeemPasskeyToken(exchange, textField(body, 'token')) !== account) {
      throw badParameter('token');
    }
    return;
  }
  if (verifyType !== combinationOf(call)) throw badParameter('verifyType');
  if (verifyType.includes('PASSWORD'))
    checkPassword(exchange, account, textField(body, 'loginPwd'));
  const codes = [
    { to: verifyType.includes('EMAIL') ? ownEmail(call) : null, field: 'emailValidCode' },
    { to: verifyType.includes('MOBILE') ? ownMobile(call) : null, field: 'smsValidCode' },
  ];
  checkAndUseCodes(
    call,
    codes.map((code) => ({ ...code, purpose: CODE_PURPOSE })),
    'googleValidCode',
  );
}

function readService({ body }: SignedInCall): Service {
  const name = textField(body, 'accountTypeEnum').toLowerCase();
  // Apple accounts can't be linked or unlinked. The app doesn't offer it either.
  if (name !== 'google' && name !== 'telegram') throw badParameter('accountTypeEnum');
  return name;
}

export function linkAccount(call: SignedInCall) {
  const { exchange, account, body } = call;
  const thirdPartyAccount = pendingThirdPartyAccount(call);
  if (readService(call) !== thirdPartyAccount.service) throw badParameter('accountTypeEnum');
  if (findLinkedThirdPartyAccount(exchange, account, thirdPartyAccount.service))
    throw refusals.linkedAlready();
  if (findAccountLinkedTo(exchange, thirdPartyAccount)) throw refusals.linkedElsewhere();
  checkLinkVerification(call);
  link(exchange, account, thirdPartyAccount);
  exchange.flows.end(textField(body, 'pendingToken'));
  return true;
}

export function unlinkAccount(call: SignedInCall) {
  const { exchange, account, body } = call;
  if (body.uid !== account.uid) throw badParameter('uid');
  const service = readService(call);
  if (!findLinkedThirdPartyAccount(exchange, account, service)) throw refusals.notFound();
  checkLinkVerification(call);
  unlink(exchange, account, service);
  return true;
}
