import { queryOptions } from '@tanstack/react-query';
import { readMessage, type UserMessage } from '@/data/messages';
import { recordPages } from '@/data/paging';
import {
  anything,
  integer,
  keyInList,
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

/** What can't be named is known by its place. */
interface PlacedMessage extends UserMessage {
  readonly place: number;
}

const messageLists = ['messages', 'list'] as const;

/** One kind of message, the latest first. */
export const messagesQuery = (messageType: number) =>
  recordPages<PlacedMessage>({
    queryKey: [...messageLists, messageType],
    idOf: ({ id, place }) => keyInList(id, place),
    path: PATH,
    ask: ({ page, size }) => ({ body: { page, pageSize: size, messageType } }),
    list: 'userMessageList',
    read: (message, place) => ({ ...readMessage(message), place }),
    firstPage: 0,
    size: 30,
    endsEmpty: true,
  });

export const allMessages = { queryKey: messageLists };

/** One of them, or all. */
export const markRead = (id?: string) =>
  post('/spot/api/message/message_update_status', {
    body: { id: id === undefined ? ALL : sentId(id) },
    read: anything,
  });
