import { useQueryClient } from '@tanstack/react-query';
import { usePagedList } from '@/data/paging';
import { forgetUnread, unreadMessagesQuery, useUnreadMessages } from '@/data/unreadMessages';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { markRead, messagesQuery } from '../queries';
import { MessageRow } from './MessageRow';

/** The messages of one kind. */
export function MessageList({ type }: { readonly type: number }) {
  const client = useQueryClient();
  const unread = new Set(useUnreadMessages()?.userMessageList.map(({ id }) => id));
  const read = async (id: number) => {
    await forgetUnread(client, id);
    await markRead(id);
    await client.invalidateQueries(unreadMessagesQuery);
  };
  return (
    <PagedRefreshList
      {...usePagedList(messagesQuery(type))}
      idOf={({ id }) => id}
      rowHeight={112}
      header={<div className="h-3" />}
      loading={<CardListSkeleton />}
      renderItem={(message) => (
        <MessageRow
          message={message}
          isUnread={unread.has(message.id)}
          onRead={() => void read(message.id)}
        />
      )}
    />
  );
}
