import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { BEGINNING } from '../chat/ChatView';
import { useShownChat } from '../chat/chats';
import { Conversations } from './Conversations';
import { type Conversation, conversationList } from './conversationList';
import { FunctionRail } from './FunctionRail';

interface ChatDrawerProps {
  isOpen: boolean;
  onChoose: (conversation: Conversation) => void;
  onNewChat: () => void;
}

/** Lies over the chat: everything else that there is. */
export function ChatDrawer({ isOpen, ...choices }: ChatDrawerProps) {
  const client = useQueryClient();
  const chat = useShownChat();
  const [wasOpened, setOpened] = useState(false);
  if (isOpen && !wasOpened) setOpened(true);
  useEffect(() => {
    if (isOpen) void client.invalidateQueries({ queryKey: conversationList.queryKey });
  }, [isOpen, client]);
  // On an empty page only the latest part is shown: the whole can be opened.
  const shownId = chat?.hiddenUpTo === BEGINNING ? chat.sessionId : null;
  return (
    <div inert={!isOpen} className={`chat-drawer ${isOpen ? '' : 'chat-drawer-closed'}`}>
      {wasOpened && (
        <>
          <FunctionRail />
          <Conversations {...choices} shownId={shownId} />
        </>
      )}
    </div>
  );
}
