import { MINUTE } from '@/lib/dates';
import { dataOrThrow, get, serverNowMs } from '@/net/http';
import { BEFORE_FIRST_MESSAGE, type ChatState, latestMessageId, type Turn } from './ChatState';
import { changeChat, findChat } from './chats';
import { type Message, readMessages } from './Message';
import { matchTurns } from './matchTurns';

const MAX_MESSAGES = 50;

/** Fetches the latest messages of a conversation, in chronological order. */
export async function fetchMessages(sessionId: string): Promise<readonly Message[]> {
  const path = `/spot/api/agent/api/v1/agent/conversations/${encodeURIComponent(sessionId)}/messages`;
  const response = await get(path, { query: { limit: MAX_MESSAGES }, read: readMessages });
  return dataOrThrow(response, { messages: [] }).messages;
}

const hasStreamEnded = ({ state }: Turn) => state !== 'asked' && state !== 'waiting';

/** Time after which the app stops searching for a missing answer. */
const MAX_ANSWER_DELAY_MS = 10 * MINUTE;

const isAnswer = ({ isFromAssistant, content, status }: Message) =>
  isFromAssistant && (content !== '' || status !== 'done');

/**
 * Returns whether a turn must be kept although its question is stored, because the answer is still
 * expected or the user can ask again. The exchange stores questions before their answers.
 */
function lacksAnswer({ state, askedAt, failure }: Turn, stored: readonly Message[]): boolean {
  const isAnswerExpected =
    state === 'lost' ? serverNowMs() - askedAt < MAX_ANSWER_DELAY_MS : failure?.isFinal === false;
  return isAnswerExpected && !stored.some(isAnswer);
}

/** Replaces turns with the messages that the exchange has stored for them. */
export function withMessages(chat: ChatState, messages: readonly Message[]): Partial<ChatState> {
  const messagesByTurn = matchTurns({ ...chat, messages });
  /** Entries that followed a replaced turn must now follow its stored messages. */
  const precedingIdAt = (time: number, after: string | null) => {
    const earlierMessages = [...messagesByTurn].flatMap(([{ askedAt }, turnMessages]) =>
      askedAt < time ? turnMessages : [],
    );
    return earlierMessages.length > 0
      ? latestMessageId(earlierMessages, after ?? BEFORE_FIRST_MESSAGE)
      : after;
  };
  const turns = chat.turns
    .filter((turn) => {
      const stored = messagesByTurn.get(turn);
      return !stored || !hasStreamEnded(turn) || lacksAnswer(turn, stored);
    })
    .map((turn) => ({ ...turn, after: precedingIdAt(turn.askedAt, turn.after) }));
  const notes = chat.notes.map((note) => ({
    ...note,
    after: precedingIdAt(note.writtenAt, note.after) ?? BEFORE_FIRST_MESSAGE,
  }));
  return { status: 'ready', messages, turns, notes };
}

export async function loadChat(key: string): Promise<void> {
  const { sessionId } = findChat(key) ?? {};
  if (!sessionId) return;
  try {
    const messages = await fetchMessages(sessionId);
    changeChat(key, (chat) => withMessages(chat, messages));
  } catch {
    // Keep displaying the messages that have already loaded.
    changeChat(key, ({ status }) => ({ status: status === 'loading' ? 'failed' : status }));
  }
}
