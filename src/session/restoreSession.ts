import { describeError, log } from '@/platform/log';
import { readUserInfo } from './readUserInfo';
import { activeAccount, parseSecretJson } from './savedAccounts';
import { beginSession } from './session';

/**
 * Restores the session of the last active account, without a request to the exchange. Returns false
 * if there is none, or if its data can't be read.
 */
export function restoreSession(): boolean {
  const account = activeAccount();
  if (!account?.token) return false;
  try {
    const user = parseSecretJson(account.userInfoJson, readUserInfo);
    if (user.id !== account.uid) throw new Error('The user info belongs to another account');
    beginSession(account, user, { isRestored: true });
    return true;
  } catch (error) {
    log.error(`Failed to parse saved user info: ${describeError(error)}`);
    return false;
  }
}
