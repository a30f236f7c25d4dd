import { anything, toNumericId } from '@/lib/read';
import { post, type RequestSession, responseIsSuccess } from '@/net/http';
import { log } from '@/platform/log';
import { readUserInfo } from './readUserInfo';

export const fetchUserInfo = (session: RequestSession) =>
  post('/spot/api/common/user_info', { body: {}, read: readUserInfo, session });

export const requestLogout = (session: RequestSession) =>
  post('/spot/api/user/login_out', { read: anything, session });

/** `uid` is that of another saved account. `session` is that of the signed-in account. */
const requestDeviceUnbind = (uid: string, session: RequestSession) =>
  post('/spot/api/account-switch/device/unbind', {
    body: { uid: toNumericId(uid) },
    read: anything,
    session,
  });

/**
 * Signs another saved account out at the exchange, for this device. Returns whether that succeeded.
 */
export async function signOutOtherAccount(uid: string, session: RequestSession): Promise<boolean> {
  const isDone = responseIsSuccess(await requestDeviceUnbind(uid, session));
  if (!isDone) log.error('account switch unbind failed');
  return isDone;
}
