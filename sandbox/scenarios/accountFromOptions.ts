import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import { badParameter } from '../http/readBody';

/** Returns the account with the "email" in the options. The default is the first demo account. */
export function accountFromOptions(
  { accounts }: Exchange,
  { email }: Record<string, unknown>,
): Account {
  const account = accounts.findByEmail(String(email ?? 'demo@tembix.test'));
  if (!account) throw badParameter('email');
  return account;
}
