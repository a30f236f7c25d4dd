import { useQueryClient } from '@tanstack/react-query';
import { reloadShown } from './reloadShown';

/** For a page that is drawn down: `<PageFrame onRefresh={useReloadShown()}>`. */
export function useReloadShown(): () => Promise<boolean> {
  const client = useQueryClient();
  return () => reloadShown(client);
}
