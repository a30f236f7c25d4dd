import { queryOptions } from '@tanstack/react-query';
import { dataOrThrow } from '@/net/http';
import { refreshSignedInUser } from '@/session';

/**
 * Reloads the user whenever a page that uses this query opens, since settings may have been changed
 * on another device. Read the result with `useVerificationMethods`.
 */
export const latestUserQuery = queryOptions({
  queryKey: ['latestUser'],
  queryFn: () => refreshSignedInUser().then(dataOrThrow),
  staleTime: 0,
});
