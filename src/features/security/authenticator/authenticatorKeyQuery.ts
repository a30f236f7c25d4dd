import { queryOptions } from '@tanstack/react-query';
import { buildSecurityInfo, deviceTime, verificationMethodsOf } from '@/data/security';
import { isActionPending } from '@/data/sending';
import { dataOrThrow, post } from '@/net/http';
import { currentSession, isCurrentSession, refreshSignedInUser } from '@/session';
import { AUTHENTICATOR_ACTION_KEY } from './bindAuthenticator';
import {
  type AuthenticatorKey,
  readAuthenticatorKey,
  storeAuthenticatorKey,
  storedAuthenticatorKey,
} from './storedAuthenticatorKey';

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    authenticatorBinding: AuthenticatorKey;
  }
}

async function requestKey(isChange: boolean) {
  // Another key is being linked. Its success message would appear above this new key, which isn't
  // linked.
  if (isActionPending(AUTHENTICATOR_ACTION_KEY))
    throw new Error('Another authenticator key is being linked');
  if (isChange)
    return post('/spot/api/user/create_google_key', { body: {}, read: readAuthenticatorKey });
  // An authenticator may have been linked on another device. Users who add a second, unlinked key
  // to their authenticator app would be locked out.
  const user = dataOrThrow(await refreshSignedInUser());
  if (verificationMethodsOf(user).hasAuthenticator)
    throw new Error('An authenticator is already linked');
  return post('/spot/api/user/toopen_google_authenticator', {
    body: { securityInfo: buildSecurityInfo(), uaTime: deviceTime() },
    read: readAuthenticatorKey,
  });
}

interface KeyPageVisit {
  /** Whether the key replaces an authenticator. False for the first one of an account. */
  readonly isChange: boolean;
  readonly visitId: string;
}

/**
 * Loads a new key for each visit of the page, unless one is still stored. The key doesn't change
 * while the page is open, as the user may have added it to their authenticator app already.
 */
export const authenticatorKeyQuery = ({ isChange, visitId }: KeyPageVisit) =>
  queryOptions({
    queryKey: ['authenticatorKey', isChange, visitId],
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    async queryFn() {
      const session = currentSession();
      const storedKey = storedAuthenticatorKey(session, { isChange });
      if (storedKey) return storedKey;
      const key = dataOrThrow(await requestKey(isChange));
      if (isCurrentSession(session)) storeAuthenticatorKey(session, key, { isChange });
      return key;
    },
  });
