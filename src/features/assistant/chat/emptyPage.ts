import { withinTime } from '@/lib/withinTime';
import { findConversation } from '../conversations/conversationList';
import { BEGINNING, type ChatView, latestOf } from './ChatView';
import { changeChat, chats, findChat, showChat } from './chats';
import { loadChat } from './loadChat';

const PATIENCE_MS = 5000;

/** Whether analyses have their place in it. Null where that can't be found out, or this version can't tell. */
export async function isOfAnalysis({ sessionId, isOfAnalysis }: ChatView): Promise<boolean | null> {
  if (isOfAnalysis !== null || !sessionId) return isOfAnalysis;
  const isIt = (one: { readonly sessionId: string }) => one.sessionId === sessionId;
  const found = await withinTime(findConversation(isIt), PATIENCE_MS).catch(() => null);
  return found?.isOfAnalysis ?? null;
}

/**
 * An analysis within an ordinary conversation begins on an empty page: it belongs to the conversation, and
 * what was said before is out of sight until that is opened again.
 */
export async function emptyPageFor(chat: ChatView): Promise<ChatView> {
  const { key, sessionId, hiddenUpTo } = chat;
  if (!sessionId || hiddenUpTo !== BEGINNING || (await isOfAnalysis(chat)) !== false) return chat;
  await loadChat(key);
  const { messages, notes, turns } = findChat(key) ?? chat;
  const hasMovedOn = chats.getState().shown !== key;
  // What isn't stored yet would be missing there.
  if (hasMovedOn || turns.length > 0 || messages.length === 0) return chat;
  return showChat({
    sessionId,
    messages,
    notes,
    isOfAnalysis: false,
    hiddenUpTo: latestOf(messages),
  });
}

/** Nothing has come on it: the whole conversation is shown again. */
export function leaveEmptyPage({ key, hiddenUpTo, messages, turns }: ChatView) {
  const hasCome = turns.length > 0 || latestOf(messages) !== hiddenUpTo;
  if (hiddenUpTo !== BEGINNING && !hasCome) changeChat(key, () => ({ hiddenUpTo: BEGINNING }));
}
