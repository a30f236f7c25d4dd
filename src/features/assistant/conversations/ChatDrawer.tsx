import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { BEFORE_FIRST_MESSAGE } from '../chat/ChatState';
import { useDisplayedChat } from '../chat/chats';
import { Conversations } from './Conversations';
import { type Conversation, conversationsQuery } from './conversationsQuery';
import { ShortcutRail } from './ShortcutRail';

interface ChatDrawerProps {
  isOpen: boolean;
  onChoose: (conversation: Conversation) => void;
  onNewChat: () => void;
}

/** Drawer over the chat, with the list of conversations and links to other parts of the app. */
export function ChatDrawer({ isOpen, ...callbacks }: ChatDrawerProps) {
  const client = useQueryClient();
  const chat = useDisplayedChat();
  const [wasOpened, setOpened] = useState(false);
  if (isOpen && !wasOpened) setOpened(true);
  useEffect(() => {
    if (isOpen) void client.invalidateQueries({ queryKey: conversationsQuery.queryKey });
  }, [isOpen, client]);
  // An empty chat hides earlier messages. Its conversation isn't marked as the current one, so that
  // the user can open it to see all of them.
  const displayedSessionId = chat?.hiddenUpTo === BEFORE_FIRST_MESSAGE ? chat.sessionId : null;
  return (
    <div inert={!isOpen} className={`chat-drawer ${isOpen ? '' : 'chat-drawer-closed'}`}>
      {wasOpened && (
        <>
          <ShortcutRail />
          <Conversations {...callbacks} displayedSessionId={displayedSessionId} />
        </>
      )}
    </div>
  );
}
