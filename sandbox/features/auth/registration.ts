import { randomInt } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, optionalText, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Call, post, type Route } from '../../http/route';
import type { Contact } from '../../PendingFlows';
import { findInviter, setInviter } from '../invitations/friends';
import { recordSignIn } from '../security/signIns';
import { checkCaptcha } from './captcha';
import { contactAddressOf, emailField, findAccountByContact, readPhoneNumber } from './contact';
import { newPasswordField } from './password';

/** Purpose of the verification codes for a registration. */
const REGISTRATION = '1';

interface Details {
  password: string;
  inviter: Account | null;
}

function readInviter(exchange: Exchange, code: string | null): Account | null {
  const inviter = code ? findInviter(exchange, code) : null;
  if (code && !inviter) throw refusals.noSuchInvitation();
  return inviter;
}

/** Throws if the email address or phone number can't be registered. */
function checkContactIsFree(exchange: Exchange, contact: Contact) {
  if (findAccountByContact(exchange, contact)) throw refusals.accountExists();
  if (exchange.accounts.wasDeleted(contact)) throw refusals.accountDeleted();
}

const begin = (readContact: (body: Call['body']) => Contact) => (call: Call) => {
  checkCaptcha(call);
  const { exchange, body } = call;
  const contact = readContact(body);
  checkContactIsFree(exchange, contact);
  const inviter = readInviter(exchange, optionalText(body, 'invitedCode'));
  const password = newPasswordField(body, 'loginPword');
  if (body.newPassword !== password) throw badParameter('newPassword');
  const details: Details = { password, inviter };
  return { token: exchange.flows.begin({ kind: 'registration', uid: null, contact, details }) };
};

/** Creates the account if the verification code is correct. Returns its UID. */
export function finishRegistration(exchange: Exchange, token: string, code: string): string {
  const { contact, details } = exchange.flows.findOrThrow(token, 'registration');
  const { email, mobile } = contact;
  exchange.codes.use(contactAddressOf(contact), REGISTRATION, code);
  // Another registration for the same contact may have been finished in the meantime.
  checkContactIsFree(exchange, contact);
  exchange.flows.end(token);
  const uid = String(randomInt(20_000_000, 90_000_000));
  const account: Account = {
    uid,
    email: email ?? '',
    ...(mobile && { mobile }),
    nickName: `Tembix-${uid.slice(-4)}`,
    features: new Map(),
  };
  const { password, inviter } = details as Details;
  exchange.accounts.add(account, password);
  if (inviter) setInviter(exchange, account, inviter);
  exchange.print(`New account ${uid}: ${contactAddressOf(contact)}`);
  return uid;
}

const confirm =
  (codeName: string) =>
  ({ exchange, body, headers }: Call) => {
    const uid = finishRegistration(exchange, textField(body, 'token'), textField(body, codeName));
    const account = exchange.accounts.find(uid);
    if (account) recordSignIn(exchange, account, headers);
    return { token: exchange.accounts.signIn(uid) };
  };

export const registrationRoutes: readonly Route[] = [
  post(
    '/spot/api/geetest/v4/user/reg_email_chk_info',
    begin((body) => ({ email: emailField(body), mobile: null })),
  ),
  post(
    '/spot/api/geetest/v4/user/reg_mobile_chk_info',
    begin((body) => ({ email: null, mobile: readPhoneNumber(body) })),
  ),
  post('/spot/api/auth/v2/user/reg_email_confirm', confirm('emailCode')),
  post('/spot/api/auth/v2/user/reg_mobile_confirm', confirm('smsCode')),
];
