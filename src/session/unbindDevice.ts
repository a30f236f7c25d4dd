import { type RequestSession, responseIsSuccess } from '@/net/http';
import { log } from '@/platform/log';
import { requestDeviceUnbind } from './requests';

/** Tells the exchange that this device no longer keeps the account. The user needn't wait for it. */
export async function unbindDevice(uid: string, session: RequestSession): Promise<void> {
  const answer = await requestDeviceUnbind(uid, session);
  if (!responseIsSuccess(answer)) log.error('account switch unbind failed');
}
