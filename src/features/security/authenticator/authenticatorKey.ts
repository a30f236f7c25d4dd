import { queryOptions } from '@tanstack/react-query';
import { securityInfo, uaTime } from '@/data/security';
import { MINUTE } from '@/lib/dates';
import { flag, integer, optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { currentSession, isCurrent, type Session, sealedKey } from '@/session';

const readKey = record({
  /** What the app is given, where it can't read the picture. */
  googleKey: text,
  googleImg: optional(text, ''),
  googleUser: optional(text, ''),
});

export type AuthenticatorKey = ReturnType<typeof readKey>;

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    authenticatorBinding: AuthenticatorKey;
  }
}

const LONGEST_MS = 10 * MINUTE;
const placeOf = (uid: string) => sealedKey(uid, 'authenticatorKey');
const readKept = record({ at: integer, isChange: flag, key: readKey });

/**
 * Phones load the page anew while the user is in the authenticator app, which has the first key already:
 * no other one's codes come from there.
 */
function keptKey({ uid }: Session, isChange: boolean): AuthenticatorKey | null {
  const entry = uid && secureStore().get(placeOf(uid));
  if (!entry) return null;
  try {
    const kept = readKept(JSON.parse(entry));
    const isFresh = Math.abs(Date.now() - kept.at) < LONGEST_MS;
    return isFresh && kept.isChange === isChange ? kept.key : null;
  } catch {
    // The error's own message would quote it.
    log.error('stored authenticator key can’t be read');
    return null;
  }
}

function keepKey({ uid }: Session, isChange: boolean, key: AuthenticatorKey) {
  const entry = JSON.stringify({ at: Date.now(), isChange, key });
  if (uid) void secureStore().set(placeOf(uid), entry);
}

/** Once it is bound, or its page is closed. */
export function forgetKey({ uid }: Session) {
  if (uid) void secureStore().remove(placeOf(uid));
}

const requestKey = (isChange: boolean) =>
  isChange
    ? post('/spot/api/user/create_google_key', { body: {}, read: readKey })
    : post('/spot/api/user/toopen_google_authenticator', {
        body: { securityInfo: securityInfo(), uaTime: uaTime() },
        read: readKey,
      });

/**
 * A new key for each visit of the page, and the same one for as long as it is open: the user may
 * have put it into their app already.
 */
export const authenticatorKeyQuery = (isChange: boolean, visit: string) =>
  queryOptions({
    queryKey: ['authenticatorKey', isChange, visit],
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    async queryFn() {
      const session = currentSession();
      const kept = keptKey(session, isChange);
      if (kept) return kept;
      const key = dataOrThrow(await requestKey(isChange));
      if (isCurrent(session)) keepKey(session, isChange, key);
      return key;
    },
  });
