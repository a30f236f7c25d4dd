import { QueryClientContext } from '@tanstack/react-query';
import { type ReactNode, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { pageStack } from '@/navigation';
import { queries } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { useSession } from './useSession';

/**
 * Everything on screen belongs to one user. When an account's session ends, the view below is
 * built anew with an empty cache: nothing of the last user stays.
 */
export function AccountView({ children }: { readonly children: ReactNode }) {
  const viewGeneration = useSession((session) => session.viewGeneration);
  return <OneUser key={viewGeneration}>{children}</OneUser>;
}

/** The first screen does without; whatever needs it is drawn later. */
function useQueryClientOnceLoaded() {
  const { createClient, mountClient } = useStore(queries);
  const [client, setClient] = useState(() => createClient?.());
  if (!client && createClient) setClient(createClient());
  useEffect(() => client && mountClient?.(client, pageStack), [client, mountClient]);
  return client;
}

const SECONDS = 5;

function OneUser({ children }: { readonly children: ReactNode }) {
  const queryClient = useQueryClientOnceLoaded();
  const uid = useSession((session) => session.uid);
  const [firstUid] = useState(uid);
  // No page has to see to it that what has failed comes after all.
  useIntervalTask(SECONDS, () => queryClient && queries.getState().askFailedAgain?.(queryClient), {
    firstCounter: 1,
  });

  useEffect(() => {
    // A guest who signs in keeps the open pages; what they show may differ for a user.
    if (uid !== firstUid) queryClient?.invalidateQueries();
  }, [uid, firstUid, queryClient]);

  return <QueryClientContext value={queryClient}>{children}</QueryClientContext>;
}
