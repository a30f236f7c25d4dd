import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { unreadMessagesQuery, useUnreadMessages } from '@/data/messages';
import { usePagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { markRead, messagesQuery } from '../queries';
import { MessageRow } from './MessageRow';

export function MessageList({ type }: { readonly type: number }) {
  const client = useQueryClient();
  // Skips messages without an ID. They couldn't be marked as read.
  const unread = new Set(useUnreadMessages()?.userMessageList.flatMap(({ id }) => id || []));
  // Messages that are being marked as read. Their dots disappear immediately, although the exchange
  // still reports them as unread.
  const [beingRead, setBeingRead] = useState<readonly string[]>([]);
  const markAsRead = async (id: string) => {
    setBeingRead((ids) => [...ids, id]);
    await markRead(id);
    await client.invalidateQueries(unreadMessagesQuery);
    setBeingRead((ids) => ids.filter((other) => other !== id));
  };
  return (
    <PagedRefreshList
      {...usePagedList(messagesQuery(type))}
      rowHeight={112}
      header={<div className="h-3" />}
      loading={<CardListSkeleton cards={8} rows={0} />}
      renderItem={(message) => (
        <MessageRow
          message={message}
          isUnread={unread.has(message.id) && !beingRead.includes(message.id)}
          onRead={() => void markAsRead(message.id)}
        />
      )}
    />
  );
}
