import { MINUTE } from '@/lib/dates';
import { dataOrThrow, get, serverNowMs } from '@/net/http';
import { BEFORE_FIRST_MESSAGE, type ChatState, latestMessageId, type Turn } from './ChatState';
import { changeChat, findChat } from './chats';
import { type Message, readMessages } from './Message';
import { matchTurns } from './matchTurns';

const MOST_MESSAGES = 50;

/** Fetches the latest messages of a conversation, in chronological order. */
export async function fetchMessages(sessionId: string): Promise<readonly Message[]> {
  const path = `/spot/api/agent/api/v1/agent/conversations/${encodeURIComponent(sessionId)}/messages`;
  const answer = await get(path, { query: { limit: MOST_MESSAGES }, read: readMessages });
  return dataOrThrow(answer, { messages: [] }).messages;
}

const isStored = ({ state }: Turn) => state !== 'asked' && state !== 'waiting';

/** Time after which the app stops searching for a missing answer. */
const OLD_MS = 10 * MINUTE;

const isAnswer = ({ isFromAgent, content, status }: Message) =>
  isFromAgent && (content !== '' || status !== 'done');

/**
 * Returns whether a turn must be kept although its question is stored, because the answer is still
 * expected or the user can ask again. The exchange stores questions before their answers.
 */
function lacksAnswer({ state, askedAt, failure }: Turn, stored: readonly Message[]): boolean {
  const isWanted = state === 'lost' ? serverNowMs() - askedAt < OLD_MS : failure?.isFinal === false;
  return isWanted && !stored.some(isAnswer);
}

/** Replaces turns with the messages that the exchange has stored for them. */
export function withMessages(view: ChatState, messages: readonly Message[]): Partial<ChatState> {
  const found = matchTurns({ ...view, messages });
  /** Entries that followed a replaced turn must now follow its stored messages. */
  const placeAt = (time: number, after: string | null) => {
    const before = [...found].flatMap(([{ askedAt }, part]) => (askedAt < time ? part : []));
    return before.length > 0 ? latestMessageId(before, after ?? BEFORE_FIRST_MESSAGE) : after;
  };
  const turns = view.turns
    .filter((turn) => {
      const stored = found.get(turn);
      return !stored || !isStored(turn) || lacksAnswer(turn, stored);
    })
    .map((turn) => ({ ...turn, after: placeAt(turn.askedAt, turn.after) }));
  const notes = view.notes.map((note) => ({
    ...note,
    after: placeAt(note.writtenAt, note.after) ?? BEFORE_FIRST_MESSAGE,
  }));
  return { status: 'ready', messages, turns, notes };
}

export async function loadChat(key: string): Promise<void> {
  const { sessionId } = findChat(key) ?? {};
  if (!sessionId) return;
  try {
    const messages = await fetchMessages(sessionId);
    changeChat(key, (view) => withMessages(view, messages));
  } catch {
    // Keep displaying the messages that have already loaded.
    changeChat(key, ({ status }) => ({ status: status === 'loading' ? 'failed' : status }));
  }
}
