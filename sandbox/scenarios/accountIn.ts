import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import { badParameter } from '../http/readBody';

/** The account that options name by its "email"; without that the first demo account. */
export function accountIn({ accounts }: Exchange, { email }: Record<string, unknown>): Account {
  const account = accounts.findByEmail(String(email ?? 'demo@tembix.test'));
  if (!account) throw badParameter('email');
  return account;
}
