import { useQueryClient } from '@tanstack/react-query';
import { canAutoReload } from '@/data/paging';
import { retryInBackground } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { FOLLOWERS_PATH } from '../leaders/followers';
import { PENDING_SHARES_PATH } from '../leading/profitShares';
import { copyingQueryKey } from '../recordPages';
import { CURRENT_COPIES_PATH, ENDED_COPIES_PATH } from './copyRecords';

/**
 * Second parts of the query keys for the data of a single copy. The lead trader's profile contains
 * the terms, and whether copying is still possible. The user's own profile may change on another
 * phone.
 */
const COPY_QUERIES = ['details', 'settings', 'state', 'result', 'profile', 'ownProfile'];

const RELOAD_SECONDS = 10;
/** Reloaded together, so that the figures of one copy and of all copies match. */
const LIVE_QUERIES = [
  ...COPY_QUERIES,
  'pendingTotal',
  CURRENT_COPIES_PATH,
  ENDED_COPIES_PATH,
  FOLLOWERS_PATH,
  PENDING_SHARES_PATH,
];

/**
 * Without these, the app doesn't know which actions are possible, so it requests them until they
 * are loaded.
 */
const REQUIRED_QUERIES = [...COPY_QUERIES, 'brief', 'limits', 'assetCheck'];
const RETRY_SECONDS = 3;

/** Copies trade automatically. Keeps them up to date while the calling page is visible. */
export function useLiveCopies() {
  const client = useQueryClient();
  const reload = () => {
    retryInBackground(client, { queryKey: [copyingQueryKey] });
    for (const part of LIVE_QUERIES) {
      void client.refetchQueries(
        {
          queryKey: [copyingQueryKey, part],
          type: 'active',
          // Don't reload a list in which the user has scrolled to older records.
          predicate: (query) => query.state.data !== undefined && canAutoReload(query),
        },
        { cancelRefetch: false },
      );
    }
  };
  const retryRequired = () => {
    for (const part of REQUIRED_QUERIES)
      retryInBackground(client, { queryKey: [copyingQueryKey, part] });
  };
  useIntervalTask(RELOAD_SECONDS, reload, { waitsFirst: true });
  useIntervalTask(RETRY_SECONDS, retryRequired, { waitsFirst: true });
}
