import { badParameter, optionalText, textField } from './http/readBody';
import { type Call, post, Refusal, type Route } from './http/route';
import { type Contact, mobileText } from './PendingFlows';

/** The token is that of a session or of what a guest has begun; without one the header's counts. */
function contactOf({ exchange, account, body }: Call): Contact {
  const token = optionalText(body, 'token');
  const begun = token && exchange.flows.find(token);
  if (begun) return begun.contact;
  const owner = token ? exchange.accounts.byToken(token) : account;
  if (!owner) throw new Refusal('10213', { en: 'Please start again', zh: '请重新开始' });
  return { email: owner.email || null, mobile: owner.mobile ?? null };
}

function sendByEmail(call: Call) {
  const { email } = contactOf(call);
  if (!email) throw badParameter('email');
  call.exchange.codes.send(email, textField(call.body, 'operationType'));
  return true;
}

function sendByMobile(call: Call) {
  const { mobile } = contactOf(call);
  if (!mobile) throw badParameter('mobileNumber');
  call.exchange.codes.send(mobileText(mobile), textField(call.body, 'operationType'));
  return true;
}

export const securityVerificationRoutes: readonly Route[] = [
  post('/spot/api/v4/common/emailValidCode', sendByEmail),
  post('/spot/api/v4/common/smsValidCode', sendByMobile),
];
