import { queryOptions } from '@tanstack/react-query';
import { readMessage } from '@/data/messages';
import { recordPages } from '@/data/paging';
import { anything, integer, lenientList, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const PATH = '/spot/api/message/user_message';

export interface MessageType {
  readonly title: string;
  readonly tid: number;
}

const readTypes = record({
  typeList: lenientList(record<MessageType>({ title: text, tid: integer })),
});

/** The inbox's tabs. */
export const messageTypesQuery = queryOptions({
  queryKey: ['messages', 'types'],
  queryFn: async ({ signal }) => {
    const body = { page: 0, pageSize: 10, messageType: 0 };
    return dataOrThrow(await post(PATH, { body, read: readTypes, signal })).typeList;
  },
  staleTime: 60_000,
});

const messageLists = ['messages', 'list'] as const;

/** One kind of message, the latest first. */
export const messagesQuery = (messageType: number) =>
  recordPages({
    queryKey: [...messageLists, messageType],
    idOf: ({ id }) => id,
    path: PATH,
    ask: ({ page, size }) => ({ body: { page, pageSize: size, messageType } }),
    list: 'userMessageList',
    read: readMessage,
    firstPage: 0,
    size: 30,
    endsEmpty: true,
  });

export const allMessages = { queryKey: messageLists };

const ALL = 0;

export const markRead = (id: number = ALL) =>
  post('/spot/api/message/message_update_status', { body: { id }, read: anything });
