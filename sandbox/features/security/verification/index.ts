import { badParameter, integerField, optionalText, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import { type Call, post, type Route, type SignedInCall } from '../../../http/route';
import { type Contact, mobileText } from '../../../PendingFlows';
import { accountFromOptions } from '../../../scenarios/accountFromOptions';
import type { Scenario } from '../../../scenarios/Scenario';
import { authenticatorSecret } from '../../auth/authenticator';
import type { SandboxFeature } from '../../Feature';
import { profileOf } from '../../session';
import { sendBindingCode } from '../contacts';
import { redeemPasskeyToken } from '../passkeys/webAuthn';
import { checkAndUseCodes, ownEmail, ownMobile } from '../requiredCodes';

/** Returns the email address and the phone number to which codes can be sent. */
const codeRecipientsOf = ({
  email,
  mobile,
}: {
  email?: string | null;
  mobile?: Contact['mobile'];
}) => ({
  email: email || null,
  mobile: mobile ? mobileText(mobile) : null,
});

/**
 * Returns where to send a code. `token` belongs to a session, or to a sign-in, registration or
 * password reset that hasn't been completed. Without it, the session of the request counts.
 */
function findCodeRecipients({ exchange, account, body }: Call) {
  const token = optionalText(body, 'token');
  const pendingFlow = token && exchange.flows.find(token);
  const owner = token ? exchange.accounts.findByToken(token) : account;
  if (pendingFlow) return codeRecipientsOf(pendingFlow.contact);
  if (owner) return codeRecipientsOf(owner);
  throw refusals.tookTooLong();
}

/** Purpose of codes for a new email address or phone number. */
const BINDING = '2';

const sendCode = (channel: 'email' | 'mobile') => (call: Call) => {
  const { account, body } = call;
  const purpose = String(integerField(body, 'operationType'));
  if (account && purpose === BINDING) {
    if (
      channel === 'mobile' &&
      call.exchange.accounts.findByToken(textField(body, 'token')) !== account
    ) {
      throw badParameter('token');
    }
    return sendBindingCode({ ...call, account }, channel);
  }
  const to = findCodeRecipients(call)[channel];
  if (!to) throw badParameter(channel);
  call.exchange.codes.send(to, purpose);
  return true;
};

const BY_PASSKEY = 2;

/**
 * Returns false if the request contains codes instead of the token of a passkey. Throws if the
 * token is invalid.
 */
function verifyByPasskey({ exchange, account, body }: SignedInCall): boolean {
  if (body.validateType !== BY_PASSKEY) return false;
  if (redeemPasskeyToken(exchange, textField(body, 'token')) !== account)
    throw badParameter('token');
  return true;
}

const hasAuthenticator = ({ exchange, account }: SignedInCall) =>
  authenticatorSecret(exchange, account) !== null;

/**
 * Verifies a sensitive request: by the token of a passkey, or by one code for each factor that the
 * account has. `purposes` must be the purposes for which the codes were requested.
 */
export function checkVerification(call: SignedInCall, purposes: { email: string; mobile: string }) {
  if (verifyByPasskey(call)) return;
  const email = ownEmail(call);
  const { isOpenMobileCheck } = profileOf(call.exchange, call.account);
  // Even if the user has turned the phone check off, the phone may be the only factor.
  const needsMobile = isOpenMobileCheck === 1 || !(email || hasAuthenticator(call));
  const codes = [
    { to: email, purpose: purposes.email, field: 'emailCode' },
    { to: needsMobile ? ownMobile(call) : null, purpose: purposes.mobile, field: 'smsCode' },
  ];
  checkAndUseCodes(call, codes, 'googleCode');
}

/** Like `checkVerification`, but requires only the strongest factor of the account. */
export function checkStrongestFactor(call: SignedInCall, purpose: string) {
  if (verifyByPasskey(call)) return;
  if (hasAuthenticator(call)) return checkAndUseCodes(call, [], 'googleCode');
  const email = ownEmail(call);
  const byMobile = { to: ownMobile(call), purpose, field: 'smsCode' };
  checkAndUseCodes(call, [email ? { to: email, purpose, field: 'emailCode' } : byMobile]);
}

const routes: readonly Route[] = [
  post('/spot/api/v4/common/emailValidCode', sendCode('email')),
  post('/spot/api/v4/common/smsValidCode', sendCode('mobile')),
  post('/customer/api/v5/common/emailValidCode', sendCode('email')),
  post('/customer/api/v5/common/smsValidCode', sendCode('mobile')),
];

const scenarios: readonly Scenario[] = [
  {
    name: 'phone number',
    about:
      'Adds a phone number to an account, and turns on its verification: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const account = accountFromOptions(exchange, options);
      const mobile = { countryCode: '+86', number: '13800138000' };
      account.mobile = mobile;
      Object.assign(profileOf(exchange, account), {
        mobileNumber: mobile.number,
        countryCode: mobile.countryCode,
        isOpenMobileCheck: 1,
      });
    },
  },
];

export const verification: SandboxFeature = { routes, scenarios };
