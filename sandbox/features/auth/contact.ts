import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { type Contact, type Mobile, mobileText } from '../../PendingFlows';

type Body = Record<string, unknown>;

const EMAIL = /^[\w.+-]+@([\w-]+\.)+[\w-]{1,20}$/;

export function emailField(body: Body, name = 'email'): string {
  const email = textField(body, name);
  if (!EMAIL.test(email)) throw badParameter(name);
  return email.toLowerCase();
}

export function readPhoneNumber(body: Body, name = 'mobileNumber'): Mobile {
  const countryCode = textField(body, 'countryCode');
  if (!/^\+\d{1,4}$/.test(countryCode)) throw badParameter('countryCode');
  const number = textField(body, name);
  if (!/^\d{4,15}$/.test(number)) throw badParameter(name);
  return { countryCode, number };
}

/** Reads the email address if the request has one, otherwise the phone number. */
export const readEmailOrPhone = (body: Body): Contact =>
  typeof body.email === 'string' && body.email
    ? { email: emailField(body), mobile: null }
    : { email: null, mobile: readPhoneNumber(body) };

export function findAccountByContact(
  { accounts }: Exchange,
  { email, mobile }: Contact,
): Account | null {
  if (email) return accounts.findByEmail(email);
  return mobile && accounts.findByMobile(mobile);
}

/** Returns the email address or phone number to which the exchange sends its messages. */
export const contactAddressOf = ({ email, mobile }: Contact) =>
  email ?? (mobile ? mobileText(mobile) : '');
