import { MINUTE } from '@/lib/dates';
import { flag, integer, optional, record, text } from '@/lib/read';
import { log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { type Session, savedAccounts, sealedKey } from '@/session';

export const readKey = record({
  /** What the app is given, where it can't read the picture. */
  googleKey: text,
  googleImg: optional(text, ''),
  googleUser: optional(text, ''),
});

export type AuthenticatorKey = ReturnType<typeof readKey>;

const LONGEST_MS = 10 * MINUTE;
const placeOf = (uid: string) => sealedKey(uid, 'authenticatorKey');
const readKept = record({ at: integer, isChange: flag, key: readKey });

function keptOf(uid: string): ReturnType<typeof readKept> | null {
  const entry = secureStore().get(placeOf(uid));
  if (!entry) return null;
  try {
    return readKept(JSON.parse(entry));
  } catch {
    // The error's own message would quote it.
    log.error('stored authenticator key can’t be read');
    return null;
  }
}

const timeLeft = (at: number) => LONGEST_MS - Math.abs(Date.now() - at);

/**
 * Phones load the page anew while the user is in the authenticator app, which has the first key already:
 * no other one's codes come from there.
 */
export function keptKey({ uid }: Session, isChange: boolean): AuthenticatorKey | null {
  const kept = uid ? keptOf(uid) : null;
  return kept && timeLeft(kept.at) > 0 && kept.isChange === isChange ? kept.key : null;
}

function forgetInTime(uid: string) {
  const entry = secureStore().get(placeOf(uid));
  if (entry === null) return;
  const forget = () => {
    if (secureStore().get(placeOf(uid)) === entry) void secureStore().remove(placeOf(uid));
  };
  setTimeout(forget, timeLeft(keptOf(uid)?.at ?? 0));
}

export function keepKey({ uid }: Session, isChange: boolean, key: AuthenticatorKey) {
  if (!uid) return;
  void secureStore().set(placeOf(uid), JSON.stringify({ at: Date.now(), isChange, key }));
  forgetInTime(uid);
}

/** Once it is bound, or its page is closed. */
export function forgetKey({ uid }: Pick<Session, 'uid'>) {
  if (uid) void secureStore().remove(placeOf(uid));
}

/** For each start: the phone may have ended the app, and with it the page that would have forgotten it. */
export function forgetOldKeys() {
  for (const { uid } of savedAccounts()) forgetInTime(uid);
}
