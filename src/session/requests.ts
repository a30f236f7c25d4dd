import { anything } from '@/lib/read';
import { post, type RequestSession } from '@/net/http';
import { readUserInfo } from './readUserInfo';

export const fetchUserInfo = (session: RequestSession) =>
  post('/spot/api/common/user_info', { body: {}, read: readUserInfo, session });

export const requestLogout = (session: RequestSession) =>
  post('/spot/api/user/login_out', { read: anything, session });

/** Asked for another saved account, in the name of the one that is signed in. */
export const requestDeviceUnbind = (uid: string, session: RequestSession) =>
  post('/spot/api/account-switch/device/unbind', {
    body: { uid: /^\d{1,15}$/.test(uid) ? Number(uid) : uid },
    read: anything,
    session,
  });
