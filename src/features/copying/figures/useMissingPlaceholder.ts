import { useQuery } from '@tanstack/react-query';
import { HIDDEN_AMOUNT } from '@/data/assets/display';
import { leaderProfileQuery } from '@/data/copying/leaders';

/**
 * Returns the placeholder for figures missing in a lead trader's records: asterisks if the lead
 * trader hides them, otherwise "--".
 */
export function useMissingPlaceholder(uid: string): string {
  const { data: profile } = useQuery(leaderProfileQuery(uid));
  return profile?.enablePositionSize === false ? HIDDEN_AMOUNT : '--';
}
