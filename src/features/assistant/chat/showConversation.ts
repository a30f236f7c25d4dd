import type { Conversation } from '../conversations/conversationsQuery';
import { BEFORE_FIRST_MESSAGE } from './ChatState';
import { chats, displayedChat, showNewChat } from './chats';
import { runChat } from './runChat';

/**
 * Shows a conversation with all its messages. If it is already open in the app, its pending answers
 * continue.
 */
export function showConversation({
  sessionId,
  isOfAnalysis,
}: Pick<Conversation, 'sessionId' | 'isOfAnalysis'>) {
  const showsAllMessages = (chat: {
    readonly sessionId: string | null;
    readonly hiddenUpTo: string;
  }) => chat.sessionId === sessionId && chat.hiddenUpTo === BEFORE_FIRST_MESSAGE;
  const displayed = displayedChat();
  if (displayed && showsAllMessages(displayed)) return;
  const openChat = chats.getState().openChats.find(showsAllMessages);
  if (openChat) chats.setState({ displayedKey: openChat.key });
  else void runChat(showNewChat({ sessionId, isOfAnalysis, status: 'loading' }).key);
}
