import { queryOptions } from '@tanstack/react-query';
import { securityInfo, uaTime } from '@/data/security';
import { dataOrThrow, post } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { type AuthenticatorKey, keepKey, keptKey, readKey } from './keptKey';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    authenticatorBinding: AuthenticatorKey;
  }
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
