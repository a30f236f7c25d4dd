import { QueryClientProvider } from '@tanstack/react-query';
import { type ReactNode, useEffect, useState } from 'react';
import { createQueryClient } from '@/net/http';
import { useSession } from './useSession';

/**
 * Everything on screen belongs to one user. When an account's session ends, the view below is
 * built anew with an empty cache: nothing of the last user stays.
 */
export function AccountView({ children }: { readonly children: ReactNode }) {
  const viewGeneration = useSession((session) => session.viewGeneration);
  return <OneUser key={viewGeneration}>{children}</OneUser>;
}

function OneUser({ children }: { readonly children: ReactNode }) {
  const [queryClient] = useState(createQueryClient);
  const uid = useSession((session) => session.uid);
  const [firstUid] = useState(uid);

  useEffect(() => {
    // A guest who signs in keeps the open pages; what they show may differ for a user.
    if (uid !== firstUid) queryClient.invalidateQueries();
  }, [uid, firstUid, queryClient]);

  return <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>;
}
