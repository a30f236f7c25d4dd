import { useQuery } from '@tanstack/react-query';
import { canUsePasskeys } from '@/platform/passkeys';

/** Returns whether this device supports passkeys, or undefined until that is known. */
export const useCanUsePasskeys = (): boolean | undefined =>
  useQuery({ queryKey: ['canUsePasskeys'], queryFn: canUsePasskeys, staleTime: Infinity }).data;
