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

/** Message from the exchange to the user. */
export interface UserMessage {
  /** Empty if the exchange sends no ID. */
  readonly id: string;
  /** HTML. */
  readonly messageContent: string;
  /** In seconds. 0 if unknown. */
  readonly ctime: number;
}

export const readUserMessage = record<UserMessage>({
  id: idOrEmpty,
  messageContent: textOrEmpty,
  ctime: wholeNumber,
});

const readUnread = optionalRecord({
  userMessageList: lenientList(readUserMessage),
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

/** Returns the unread messages, and polls the exchange for new ones while a component uses them. */
export function useUnreadMessages(refetchInterval = INTERVAL_MS) {
  const enabled = useIsSignedIn();
  return useQuery({ ...unreadMessagesQuery, enabled, refetchInterval }).data;
}

export const useUnreadCount = (): number => useUnreadMessages()?.noReadMsgCount ?? 0;
