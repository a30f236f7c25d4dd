import { useEffect, useRef } from 'react';
import { useText } from '@/texts';
import { EndList, type EndListHandle } from '@/ui-kit/EndList/EndList';
import { FailedState, LoadingState } from '@/ui-kit/LoadState/LoadState';
import { ChatItemView } from './ChatItemView';
import type { ChatView } from './ChatView';
import { chatItems } from './chatItems';
import { changeChat } from './chats';
import { askAgain, runChat } from './runChat';

/** About how high a message is. */
const MESSAGE_HEIGHT = 120;

/** The messages of a conversation, from the latest. */
export function ChatList({ chat }: { chat: ChatView }) {
  const t = useText();
  const list = useRef<EndListHandle>(null);
  const { key, status, turns } = chat;
  const asked = turns.length;
  const last = useRef(asked);
  useEffect(() => {
    if (asked > last.current) list.current?.toEnd();
    last.current = asked;
  }, [asked]);

  const items = chatItems(chat);
  if (items.length === 0 && status === 'loading') return <LoadingState />;
  if (items.length === 0 && status === 'failed') {
    const retry = () => {
      changeChat(key, () => ({ status: 'loading' }));
      void runChat(key);
    };
    return <FailedState onRetry={retry} className="py-10" />;
  }
  return (
    <EndList
      ref={list}
      items={items}
      idOf={(item) => item.key}
      rowHeight={MESSAGE_HEIGHT}
      gap={18}
      toEndLabel={t('ai_jumpToEnd')}
      renderItem={(item) => (
        <ChatItemView item={item} onAskAgain={(turnId) => void askAgain(key, turnId)} />
      )}
    />
  );
}
