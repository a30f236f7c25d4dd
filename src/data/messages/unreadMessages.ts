import { queryOptions, useQuery } from '@tanstack/react-query';
import {
  idOrEmpty,
  lenientList,
  optionalRecord,
  record,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { useIsSignedIn } from '@/session';

/** What the exchange writes to a user. */
export interface UserMessage {
  /** Empty for one that can't be named. */
  readonly id: string;
  /** HTML. */
  readonly messageContent: string;
  /** In seconds; 0 when unknown. */
  readonly ctime: number;
}

export const readMessage = record<UserMessage>({
  id: idOrEmpty,
  messageContent: textOrEmpty,
  ctime: wholeNumber,
});

const readUnread = optionalRecord({
  userMessageList: lenientList(readMessage),
  noReadMsgCount: wholeNumber,
});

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
