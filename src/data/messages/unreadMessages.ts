import { queryOptions, useQuery } from '@tanstack/react-query';
import { integer, lenientList, optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { useIsSignedIn } from '@/session';

/** What the exchange writes to a user. */
export interface UserMessage {
  readonly id: number;
  /** HTML. */
  readonly messageContent: string;
  /** In seconds. */
  readonly ctime: number;
}

export const readMessage = record<UserMessage>({
  id: integer,
  messageContent: optional(text, ''),
  ctime: integer,
});

const readUnread = record({ userMessageList: lenientList(readMessage), noReadMsgCount: integer });

export const unreadMessagesQuery = queryOptions({
  queryKey: ['messages', 'unread'],
  queryFn: ({ signal }) =>
    post('/spot/api/message/v4/get_no_read_message_count', {
      body: {},
      read: readUnread,
      signal,
    }).then(dataOrThrow),
  staleTime: 0,
});

const INTERVAL_MS = 5_000;

/** What waits in the inbox: asked for again and again while somebody looks. */
export function useUnreadMessages(refetchInterval = INTERVAL_MS) {
  const enabled = useIsSignedIn();
  return useQuery({ ...unreadMessagesQuery, enabled, refetchInterval }).data;
}

export const useUnreadCount = (): number => useUnreadMessages()?.noReadMsgCount ?? 0;
