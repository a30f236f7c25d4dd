import { useQuery } from '@tanstack/react-query';
import { HIDDEN_AMOUNT } from '@/data/assets/display';
import { leaderProfile } from '@/data/copying/leaders';

/** What stands for the figures that the records of a lead trader lack: stars only where he hides them. */
export function useMissing(uid: string): string {
  const { data: profile } = useQuery(leaderProfile(uid));
  return profile?.enablePositionSize === false ? HIDDEN_AMOUNT : '--';
}
