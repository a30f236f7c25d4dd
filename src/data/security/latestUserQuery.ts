import { queryOptions } from '@tanstack/react-query';
import { dataOrThrow } from '@/net/http';
import { refreshSignedInUser } from '@/session';

/** What was changed elsewhere, or just now, is seen as soon as the page is: it comes by `useProtection`. */
export const latestUserQuery = queryOptions({
  queryKey: ['protection'],
  queryFn: () => refreshSignedInUser().then(dataOrThrow),
  staleTime: 0,
});
