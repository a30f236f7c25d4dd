import { queryOptions, useQuery } from '@tanstack/react-query';
import { integer, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { useIsSignedIn } from '@/session';

const read = record({ noReadMsgCount: integer });

export const unreadMessagesQuery = queryOptions({
  queryKey: ['messages', 'unread'],
  queryFn: () =>
    post('/spot/api/message/v4/get_no_read_message_count', { body: {}, read }).then(dataOrThrow),
  staleTime: 0,
});

const INTERVAL = 5_000;

/** How many messages wait in the inbox: asked for again and again while somebody looks. */
export function useUnreadCount(): number {
  const enabled = useIsSignedIn();
  const { data } = useQuery({ ...unreadMessagesQuery, enabled, refetchInterval: INTERVAL });
  return data?.noReadMsgCount ?? 0;
}
