import { useQueryClient } from '@tanstack/react-query';
import { askUnseen } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

const SECONDS = 5;

/** What a page of the cards lacks, as it couldn't be had, is asked for again while one looks. */
export function useAskAgain() {
  const client = useQueryClient();
  useIntervalTask(SECONDS, () => askUnseen(client, { queryKey: ['cards'] }));
}
