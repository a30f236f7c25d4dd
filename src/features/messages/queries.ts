import { queryOptions } from '@tanstack/react-query';
import { readMessages } from '@/data/messages';
import { pagedQuery } from '@/data/paging';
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

const PAGE_SIZE = 30;
const readPage = record({ userMessageList: readMessages });

const messageLists = ['messages', 'list'] as const;

/** One kind of message, the latest first. Pages count from 0, and an empty one is the last. */
export const messagesQuery = (messageType: number) =>
  pagedQuery({
    queryKey: [...messageLists, messageType],
    firstPage: 0,
    load: async (page, signal) => {
      const body = { page, pageSize: PAGE_SIZE, messageType };
      const { userMessageList } = dataOrThrow(await post(PATH, { body, read: readPage, signal }));
      return { items: userMessageList, nextPage: userMessageList.length > 0 ? page + 1 : null };
    },
    idOf: ({ id }) => id,
    staleTime: 0,
  });

export const allMessages = { queryKey: messageLists };

const ALL = 0;

export const markRead = (id: number = ALL) =>
  post('/spot/api/message/message_update_status', { body: { id }, read: anything });
