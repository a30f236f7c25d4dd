import { queryOptions } from '@tanstack/react-query';
import { protectionOf, securityInfo, uaTime } from '@/data/security';
import { isUnderWay } from '@/data/sending';
import { dataOrThrow, post } from '@/net/http';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { AUTHENTICATOR } from './bindAuthenticator';
import { type AuthenticatorKey, keepKey, keptKey, readKey } from './keptKey';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    authenticatorBinding: AuthenticatorKey;
  }
}

async function requestKey(isChange: boolean) {
  // "Linked" would be told over a key that isn't.
  if (isUnderWay(AUTHENTICATOR)) throw new Error('another key may be linked soon');
  if (isChange) return post('/spot/api/user/create_google_key', { body: {}, read: readKey });
  // One may have been linked meanwhile: who then goes by another key is locked out.
  const user = dataOrThrow(await refreshSignedInUser());
  if (protectionOf(user).hasAuthenticator) throw new Error('there is an authenticator');
  return post('/spot/api/user/toopen_google_authenticator', {
    body: { securityInfo: securityInfo(), uaTime: uaTime() },
    read: readKey,
  });
}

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
