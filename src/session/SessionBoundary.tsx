import { QueryClientContext } from '@tanstack/react-query';
import { type ReactNode, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { pageStack } from '@/navigation';
import { reactQuery } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { useSession } from './useSession';

/**
 * Remounts its children with an empty query cache when an account's session ends, so that nothing
 * of the last user stays on screen.
 */
export function SessionBoundary({ children }: { readonly children: ReactNode }) {
  const viewGeneration = useSession((session) => session.viewGeneration);
  return <UserView key={viewGeneration}>{children}</UserView>;
}

/**
 * The first screen renders before the query client is loaded. Components that need the client
 * render later.
 */
function useQueryClientOnceLoaded() {
  const { createClient, retainPageData } = useStore(reactQuery);
  const [client, setClient] = useState(() => createClient?.());
  if (!client && createClient) setClient(createClient());
  useEffect(() => client && retainPageData?.(client, pageStack), [client, retainPageData]);
  return client;
}

const RETRY_INTERVAL_SECONDS = 5;

function UserView({ children }: { readonly children: ReactNode }) {
  const queryClient = useQueryClientOnceLoaded();
  const uid = useSession((session) => session.uid);
  const [firstUid] = useState(uid);
  // Retries failed queries, so that pages don't have to.
  useIntervalTask(
    RETRY_INTERVAL_SECONDS,
    () => queryClient && reactQuery.getState().retryFailedQueries?.(queryClient),
    {
      waitsFirst: true,
    },
  );

  useEffect(() => {
    // When the user signs in, the open pages stay, but their data may be different for a signed-in
    // user.
    if (uid !== firstUid) queryClient?.invalidateQueries();
  }, [uid, firstUid, queryClient]);

  return <QueryClientContext value={queryClient}>{children}</QueryClientContext>;
}
