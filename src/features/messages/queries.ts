import { queryOptions } from '@tanstack/react-query';
import { readMessage } from '@/data/messages';
import { recordPages } from '@/data/paging';
import {
  anything,
  integer,
  lenientList,
  optional,
  optionalRecord,
  record,
  sentId,
  text,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const PATH = '/spot/api/message/user_message';
const ALL = 0;

export interface MessageType {
  readonly title: string;
  readonly tid: number;
}

const readTypes = optionalRecord({
  typeList: lenientList(record<MessageType>({ title: text, tid: optional(integer, ALL) })),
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
    leastSize: 1,
  });

export const allMessages = { queryKey: messageLists };

/** One of them, or all. */
export const markRead = (id?: string) =>
  post('/spot/api/message/message_update_status', {
    body: { id: id === undefined ? ALL : sentId(id) },
    read: anything,
  });
