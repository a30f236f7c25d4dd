import { anything, sentId } from '@/lib/read';
import { post, type RequestSession, responseIsSuccess } from '@/net/http';
import { log } from '@/platform/log';
import { readUserInfo } from './readUserInfo';

export const fetchUserInfo = (session: RequestSession) =>
  post('/spot/api/common/user_info', { body: {}, read: readUserInfo, session });

export const requestLogout = (session: RequestSession) =>
  post('/spot/api/user/login_out', { read: anything, session });

/** Asked for another saved account, in the name of the one that is signed in. */
const requestDeviceUnbind = (uid: string, session: RequestSession) =>
  post('/spot/api/account-switch/device/unbind', {
    body: { uid: sentId(uid) },
    read: anything,
    session,
  });

/**
 * Tells the exchange that this device no longer keeps the account; answers whether it has signed it out here.
 * The user needn't wait for it.
 */
export async function unbindDevice(uid: string, session: RequestSession): Promise<boolean> {
  const isDone = responseIsSuccess(await requestDeviceUnbind(uid, session));
  if (!isDone) log.error('account switch unbind failed');
  return isDone;
}
