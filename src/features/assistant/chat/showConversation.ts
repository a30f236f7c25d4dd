import type { Conversation } from '../conversations/conversationsQuery';
import { BEFORE_FIRST_MESSAGE } from './ChatState';
import { chats, showNewChat, shownChat } from './chats';
import { runChat } from './runChat';

/**
 * Shows a conversation with all its messages. If it is already open in the app, its pending answers
 * continue.
 */
export function showConversation({
  sessionId,
  isOfAnalysis,
}: Pick<Conversation, 'sessionId' | 'isOfAnalysis'>) {
  const isWhole = (view: { readonly sessionId: string | null; readonly hiddenUpTo: string }) =>
    view.sessionId === sessionId && view.hiddenUpTo === BEFORE_FIRST_MESSAGE;
  const shown = shownChat();
  if (shown && isWhole(shown)) return;
  const running = chats.getState().views.find(isWhole);
  if (running) chats.setState({ shown: running.key });
  else void runChat(showNewChat({ sessionId, isOfAnalysis, status: 'loading' }).key);
}
