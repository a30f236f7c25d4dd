import type { Conversation } from '../conversations/conversationList';
import { BEGINNING } from './ChatView';
import { chats, showChat, shownChat } from './chats';
import { runChat } from './runChat';

/** Shows a conversation from its beginning. One in which an answer still comes goes on as it is. */
export function openChatOf({
  sessionId,
  isOfAnalysis,
}: Pick<Conversation, 'sessionId' | 'isOfAnalysis'>) {
  const isWhole = (view: { readonly sessionId: string | null; readonly hiddenUpTo: string }) =>
    view.sessionId === sessionId && view.hiddenUpTo === BEGINNING;
  const shown = shownChat();
  if (shown && isWhole(shown)) return;
  const running = chats.getState().views.find(isWhole);
  if (running) chats.setState({ shown: running.key });
  else void runChat(showChat({ sessionId, isOfAnalysis, status: 'loading' }).key);
}
