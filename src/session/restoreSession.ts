import { errorText, log } from '@/platform/log';
import { readUserInfo } from './readUserInfo';
import { activeAccount, parseSecret } from './savedAccounts';
import { beginSession } from './session';

/** Signs in as the account that was active last, without asking the exchange. */
export function restoreSession(): boolean {
  const account = activeAccount();
  if (!account?.token) return false;
  try {
    const user = parseSecret(account.userInfoJson, readUserInfo);
    if (user.id !== account.uid) throw new Error('it is of another user');
    beginSession(account, user, { isKept: true });
    return true;
  } catch (error) {
    log.error(`Failed to parse saved user info: ${errorText(error)}`);
    return false;
  }
}
