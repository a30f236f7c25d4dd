import { queryOptions } from '@tanstack/react-query';
import { securityInfo, uaTime } from '@/data/security';
import { optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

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

/**
 * A new key for each visit of the page, and the same one for as long as it is open: the user may
 * have put it into their app already.
 */
export const authenticatorKeyQuery = (isChange: boolean, visit: string) =>
  queryOptions({
    queryKey: ['authenticatorKey', isChange, visit],
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    queryFn: () =>
      (isChange
        ? post('/spot/api/user/create_google_key', { body: {}, read: readKey })
        : post('/spot/api/user/toopen_google_authenticator', {
            body: { securityInfo: securityInfo(), uaTime: uaTime() },
            read: readKey,
          })
      ).then(dataOrThrow),
  });
