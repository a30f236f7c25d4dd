import { MINUTE } from '@/lib/dates';
import { dataOrThrow, get, serverNowMs } from '@/net/http';
import { BEGINNING, type ChatView, latestOf, type Turn } from './ChatView';
import { changeChat, findChat } from './chats';
import { type Message, readMessages } from './Message';
import { matchTurns } from './matchTurns';

const MOST_MESSAGES = 50;

/** The latest messages of a conversation, in the order in which they were written. */
export async function fetchMessages(sessionId: string): Promise<readonly Message[]> {
  const path = `/spot/api/agent/api/v1/agent/conversations/${encodeURIComponent(sessionId)}/messages`;
  const answer = await get(path, { query: { limit: MOST_MESSAGES }, read: readMessages });
  return dataOrThrow(answer, { messages: [] }).messages;
}

const isStored = ({ state }: Turn) => state !== 'asked' && state !== 'waiting';

/** An answer that hasn't come by then isn't looked for any more. */
const OLD_MS = 10 * MINUTE;

const isAnswer = ({ isFromAgent, content, status }: Message) =>
  isFromAgent && (content !== '' || status !== 'done');

/** A question is stored before its answer, which is still to come, or to be asked for once more. */
function lacksAnswer({ state, askedAt, failure }: Turn, stored: readonly Message[]): boolean {
  const isWanted = state === 'lost' ? serverNowMs() - askedAt < OLD_MS : failure?.isFinal === false;
  return isWanted && !stored.some(isAnswer);
}

/** What the exchange has stored takes the place of what was shown of it while it came. */
export function withMessages(view: ChatView, messages: readonly Message[]): Partial<ChatView> {
  const found = matchTurns({ ...view, messages });
  /** What came after a turn comes after the messages that it has become. */
  const placeAt = (time: number, after: string | null) => {
    const before = [...found].flatMap(([{ askedAt }, part]) => (askedAt < time ? part : []));
    return before.length > 0 ? latestOf(before, after ?? BEGINNING) : after;
  };
  const turns = view.turns
    .filter((turn) => {
      const stored = found.get(turn);
      return !stored || !isStored(turn) || lacksAnswer(turn, stored);
    })
    .map((turn) => ({ ...turn, after: placeAt(turn.askedAt, turn.after) }));
  const notes = view.notes.map((note) => ({
    ...note,
    after: placeAt(note.writtenAt, note.after) ?? BEGINNING,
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
    // What is there already stays.
    changeChat(key, ({ status }) => ({ status: status === 'loading' ? 'failed' : status }));
  }
}
