import { useQueryClient } from '@tanstack/react-query';
import { reloadVisibleData } from './reloadVisibleData';

/** For pull-to-refresh: `<PageFrame onRefresh={useReloadVisibleData()}>`. */
export function useReloadVisibleData(): () => Promise<boolean> {
  const client = useQueryClient();
  return () => reloadVisibleData(client);
}
