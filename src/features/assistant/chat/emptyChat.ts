import { withTimeout } from '@/lib/withTimeout';
import { findConversation } from '../conversations/conversationsQuery';
import { BEFORE_FIRST_MESSAGE, type ChatState, latestMessageId } from './ChatState';
import { changeChat, chats, findChat, showNewChat } from './chats';
import { loadChat } from './loadChat';

const TIMEOUT_MS = 5000;

/**
 * Returns whether the conversation began with an analysis. Null if that can't be loaded, or if this
 * app version doesn't know the conversation's type.
 */
export async function beganWithAnalysis({
  sessionId,
  isOfAnalysis,
}: ChatState): Promise<boolean | null> {
  if (isOfAnalysis !== null || !sessionId) return isOfAnalysis;
  const isThisConversation = (conversation: { readonly sessionId: string }) =>
    conversation.sessionId === sessionId;
  const conversation = await withTimeout(findConversation(isThisConversation), TIMEOUT_MS).catch(
    () => null,
  );
  return conversation?.isOfAnalysis ?? null;
}

/**
 * Shows an empty chat for an analysis within an ordinary conversation, and returns it. The analysis
 * belongs to that conversation, but earlier messages stay hidden until the user opens it again.
 * Returns `chat` itself if it is new, began with an analysis, or already hides earlier messages.
 */
export async function ensureEmptyChat(chat: ChatState): Promise<ChatState> {
  const { key, sessionId, hiddenUpTo } = chat;
  if (
    !sessionId ||
    hiddenUpTo !== BEFORE_FIRST_MESSAGE ||
    (await beganWithAnalysis(chat)) !== false
  )
    return chat;
  await loadChat(key);
  const { messages, notes, turns } = findChat(key) ?? chat;
  const hasSwitchedChat = chats.getState().displayedKey !== key;
  // The new chat contains only stored messages, so unfinished turns would be missing.
  if (hasSwitchedChat || turns.length > 0 || messages.length === 0) return chat;
  return showNewChat({
    sessionId,
    messages,
    notes,
    isOfAnalysis: false,
    hiddenUpTo: latestMessageId(messages),
  });
}

/** Shows the earlier messages again if nothing was added to the empty chat. */
export function leaveEmptyChat({ key, hiddenUpTo, messages, turns }: ChatState) {
  const hasNewContent = turns.length > 0 || latestMessageId(messages) !== hiddenUpTo;
  if (hiddenUpTo !== BEFORE_FIRST_MESSAGE && !hasNewContent)
    changeChat(key, () => ({ hiddenUpTo: BEFORE_FIRST_MESSAGE }));
}
