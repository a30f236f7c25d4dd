import { useQueryClient } from '@tanstack/react-query';
import { isAtRest } from '@/data/paging';
import { askUnseen } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { FOLLOWERS } from '../leaders/followers';
import { PENDING_SHARES } from '../leading/earnings';
import { copyingKey } from '../recordPages';
import { CURRENT_COPIES, ENDED_COPIES } from './copyRecords';

/**
 * The lead trader's profile says on which terms he is copied, and whether he still is; the user's own may
 * be changed on another phone.
 */
const COPY = ['details', 'settings', 'state', 'result', 'profile', 'ownProfile'];

const LIVE_SECONDS = 10;
/** Together, so that the figures of one copy and of all copies agree. */
const LIVE = [...COPY, 'pendingTotal', CURRENT_COPIES, ENDED_COPIES, FOLLOWERS, PENDING_SHARES];

/** Without these nobody knows what can be done: they are asked for until they are there. */
const NEEDED = [...COPY, 'brief', 'limits', 'assetCheck'];
const NEEDED_SECONDS = 3;

/** Copies trade by themselves: keeps them right while the page that calls this is shown. */
export function useLiveCopies() {
  const client = useQueryClient();
  const reload = () => {
    askUnseen(client, { queryKey: [copyingKey] });
    for (const part of LIVE) {
      void client.refetchQueries(
        {
          queryKey: [copyingKey, part],
          type: 'active',
          // Whoever has gone on in a list isn't waiting for news of its beginning.
          predicate: (query) => query.state.data !== undefined && isAtRest(query),
        },
        { cancelRefetch: false },
      );
    }
  };
  const askForNeeded = () => {
    for (const part of NEEDED) askUnseen(client, { queryKey: [copyingKey, part] });
  };
  useIntervalTask(LIVE_SECONDS, reload, { firstCounter: 1 });
  useIntervalTask(NEEDED_SECONDS, askForNeeded, { firstCounter: 1 });
}
