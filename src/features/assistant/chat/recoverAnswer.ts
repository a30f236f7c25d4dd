import { l10nTranslate } from '@/texts';
import { findConversation } from '../conversations/conversationsQuery';
import type { ChatState, Turn } from './ChatState';
import { changeChat, findChat } from './chats';
import { fetchMessages, withMessages } from './loadChat';
import type { Message } from './Message';
import { CLOCK_DIFFERENCE_MS, matchTurns } from './matchTurns';

const CHECK_INTERVAL_MS = 2000;
/** Number of checks without new text after which the search ends. */
const MAX_CHECKS = 60;
/**
 * If the question isn't among the stored messages after this many checks, it never reached the
 * exchange.
 */
const CHECKS_FOR_QUESTION = 5;
/** Number of checks without new text after which the next question is sent anyway. */
const CHECKS_BEFORE_NEXT = 5;

const isLost = ({ state }: Turn) => state === 'lost';
const isBeingWritten = ({ status }: Message) => status === 'writing';

/**
 * Returns whether an answer is still missing that must be loaded from the stored messages, because
 * no stream will bring it.
 */
export const isUnfinished = ({ turns, messages }: ChatState) =>
  turns.some(isLost) ||
  (messages.some(isBeingWritten) && !turns.some(({ state }) => state === 'asked'));

/**
 * Finds a new conversation by its question, if the stream broke before it sent the conversation's
 * ID.
 */
async function findSession(turn: Turn): Promise<string | null> {
  const isTooOld = (changedAt: number | null) =>
    (changedAt ?? 0) < turn.askedAt - CLOCK_DIFFERENCE_MS;
  const conversation = await findConversation(async ({ sessionId, changedAt }) => {
    // The latest conversations come first, so all further ones are too old as well. End the search.
    if (isTooOld(changedAt)) return true;
    const messages = await fetchMessages(sessionId);
    return matchTurns({ turns: [turn], messages, sessionId: null }).size > 0;
  });
  return conversation && !isTooOld(conversation.changedAt) ? conversation.sessionId : null;
}

const textLengthOf = ({ messages }: ChatState) =>
  messages.reduce((sum, { content }) => sum + content.length + 1, 0);

/**
 * Loads the stored messages once. Returns `newText` if there is new text, `neverArrived` if the
 * question isn't among them, and `unknown` if the request fails.
 */
async function checkStoredMessages(
  chat: ChatState,
): Promise<'newText' | 'unchanged' | 'neverArrived' | 'unknown'> {
  const { key } = chat;
  const lost = chat.turns.find(isLost);
  try {
    const sessionId = chat.sessionId ?? (lost && (await findSession(lost)));
    if (!sessionId) return 'neverArrived';
    const messages = await fetchMessages(sessionId);
    changeChat(key, (updatedChat) => ({ ...withMessages(updatedChat, messages), sessionId }));
  } catch {
    return 'unknown';
  }
  const updatedChat = findChat(key);
  if (!updatedChat || textLengthOf(updatedChat) !== textLengthOf(chat)) return 'newText';
  const stored = matchTurns(updatedChat);
  return updatedChat.turns.some((turn) => isLost(turn) && !stored.has(turn))
    ? 'neverArrived'
    : 'unchanged';
}

function giveUp(key: string, text: string) {
  const failure = { text: l10nTranslate(text), isFinal: false };
  changeChat(key, ({ turns, messages }) => ({
    turns: turns.map((turn) => (isLost(turn) ? { ...turn, state: 'failed', failure } : turn)),
    messages: messages.map((message) =>
      isBeingWritten(message) ? { ...message, status: 'abandoned' } : message,
    ),
  }));
}

/**
 * Loads the stored messages repeatedly until the answer is complete, as the exchange continues
 * writing after the stream has broken. Ends early if the answer doesn't grow and another question
 * is waiting.
 */
export async function recoverAnswer(key: string): Promise<void> {
  let unchangedChecks = 0;
  let missingChecks = 0;
  for (;;) {
    const chat = findChat(key);
    if (!chat || !isUnfinished(chat)) return;
    const result = await checkStoredMessages(chat);
    unchangedChecks = result === 'newText' ? 0 : unchangedChecks + 1;
    missingChecks = result === 'neverArrived' ? missingChecks + 1 : 0;
    if (missingChecks >= CHECKS_FOR_QUESTION) return giveUp(key, 'ai_connectionLost');
    if (unchangedChecks >= MAX_CHECKS) return giveUp(key, 'ai_unavailable');
    const updatedChat = findChat(key);
    if (!updatedChat || !isUnfinished(updatedChat)) return;
    const isNextDue = updatedChat.turns.some(({ state }) => state === 'waiting');
    if (isNextDue && result === 'unchanged' && unchangedChecks >= CHECKS_BEFORE_NEXT) return;
    await new Promise((resolve) => setTimeout(resolve, CHECK_INTERVAL_MS));
  }
}
