import { anything } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { log } from '@/platform/log';
import { currentSession, isCurrentSession, isSignedIn, type Session } from '@/session';

const MIN_REPEAT_DELAY_MS = 5000;
const RETRY_DELAY_MS = 3000;
/** The exchange expects 1 on all phones. */
const PLATFORM = 1;

let clientId = '';
/** Last registration that was sent, and the time until which it isn't repeated. */
let lastRegistration = { key: '', until: 0 };

async function send(session: Session, id: string): Promise<boolean> {
  for (let attempt = 1; ; attempt++) {
    const result = await post('/spot/api/push/saveCid', {
      body: { clientId: id, platform: PLATFORM },
      read: anything,
      session,
    });
    if (responseIsSuccess(result)) return true;
    if (!isCurrentSession(session)) return false;
    // Code -1: there was no response.
    const wasRefused = result.code !== '-1';
    if (wasRefused || attempt === 2) {
      log.error(`pushSaveCid 失败: ${result.msg || 'unknown error'}`);
      return false;
    }
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
    if (!isCurrentSession(session)) return false;
  }
}

/**
 * Registers this device for the account's push notifications. Does nothing until the device's ID is
 * known and a user is signed in.
 */
export function registerPushClient(session = currentSession()): void {
  if (!clientId || !isSignedIn(session)) return;
  const key = JSON.stringify([session.token, session.uid, clientId]);
  if (key === lastRegistration.key && Date.now() < lastRegistration.until) return;
  const registration = { key, until: Number.POSITIVE_INFINITY };
  lastRegistration = registration;
  void send(session, clientId).then((saved) => {
    registration.until = saved ? Date.now() + MIN_REPEAT_DELAY_MS : 0;
  });
}

export function savePushClientId(id: string): void {
  clientId = id;
  registerPushClient();
}
