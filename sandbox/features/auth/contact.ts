import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { type Contact, type Mobile, mobileText } from '../../PendingFlows';

type Body = Record<string, unknown>;

const EMAIL = /^[\w.-]+@([\w-]+\.)+[\w-]{1,20}$/;

export function emailField(body: Body, name = 'email'): string {
  const email = textField(body, name);
  if (!EMAIL.test(email)) throw badParameter(name);
  return email.toLowerCase();
}

export function mobileFields(body: Body, name = 'mobileNumber'): Mobile {
  const countryCode = textField(body, 'countryCode');
  if (!/^\+\d{1,4}$/.test(countryCode)) throw badParameter('countryCode');
  const number = textField(body, name);
  if (!/^\d{4,15}$/.test(number)) throw badParameter(name);
  return { countryCode, number };
}

/** By e-mail when the request has one, by phone number otherwise. */
export const contactFields = (body: Body): Contact =>
  typeof body.email === 'string' && body.email
    ? { email: emailField(body), mobile: null }
    : { email: null, mobile: mobileFields(body) };

export function accountAt({ accounts }: Exchange, { email, mobile }: Contact): Account | null {
  if (email) return accounts.findByEmail(email);
  return mobile && accounts.findByMobile(mobile);
}

/** How the exchange's own mails and messages address it. */
export const addressOf = ({ email, mobile }: Contact) =>
  email ?? (mobile ? mobileText(mobile) : '');
