import { useQuery } from '@tanstack/react-query';
import { canUsePasskeys } from '@/platform/passkeys';

/** Whether this device knows passkeys; undefined for the moment in which it is asked. */
export const useCanUsePasskeys = (): boolean | undefined =>
  useQuery({ queryKey: ['canUsePasskeys'], queryFn: canUsePasskeys, staleTime: Infinity }).data;
