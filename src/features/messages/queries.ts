import { queryOptions } from '@tanstack/react-query';
import { readUserMessage } from '@/data/messages';
import { pagedRecordsQuery } from '@/data/paging';
import {
  anything,
  integer,
  lenientList,
  optional,
  optionalRecord,
  record,
  text,
  toNumericId,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const PATH = '/spot/api/message/user_message';
/** Stands for all messages, both as a type and as the ID of a message. */
const ALL = 0;

export interface MessageType {
  readonly title: string;
  readonly tid: number;
}

const readTypes = optionalRecord({
  typeList: lenientList(record<MessageType>({ title: text, tid: optional(integer, ALL) })),
});

/** Types of messages. Each has a tab in the inbox. */
export const messageTypesQuery = queryOptions({
  queryKey: ['messages', 'types'],
  queryFn: async ({ signal }) => {
    const body = { page: 0, pageSize: 10, messageType: ALL };
    return dataOrThrow(await post(PATH, { body, read: readTypes, signal })).typeList;
  },
  staleTime: 60_000,
});

const messageListsKey = ['messages', 'list'] as const;

/** Messages of one type, newest first. */
export const messagesQuery = (messageType: number) =>
  pagedRecordsQuery({
    queryKey: [...messageListsKey, messageType],
    idOf: ({ id }) => id,
    path: PATH,
    request: ({ page, size }) => ({ body: { page, pageSize: size, messageType } }),
    listField: 'userMessageList',
    read: readUserMessage,
    firstPage: 0,
    size: 30,
    // Pages may be shorter than requested, so only an empty page is the last one.
    minFullSize: 1,
  });

export const messageQueryFilters = { queryKey: messageListsKey };

/** Marks one message as read, or all of them if `id` is omitted. */
export const markRead = (id?: string) =>
  post('/spot/api/message/message_update_status', {
    body: { id: id === undefined ? ALL : toNumericId(id) },
    read: anything,
  });
