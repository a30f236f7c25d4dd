import { l10nTranslate } from '@/texts';
import { findConversation } from '../conversations/conversationList';
import type { ChatView, Turn } from './ChatView';
import { changeChat, findChat } from './chats';
import { fetchMessages, withMessages } from './loadChat';
import type { Message } from './Message';
import { CLOCK_DIFFERENCE_MS, matchTurns } from './matchTurns';

const PAUSE_MS = 2000;
/** So often is looked without finding anything new. */
const MOST_LOOKS = 60;
/** A question that isn't among the stored ones after so many looks has never arrived. */
const LOOKS_FOR_QUESTION = 5;
/** After so many that find nothing new, the next question waits no longer. */
const LOOKS_BEFORE_NEXT = 5;

const isLost = ({ state }: Turn) => state === 'lost';
const isBeingWritten = ({ status }: Message) => status === 'writing';

/** Whether something of it is still to come, and not by a stream. */
export const isUnfinished = ({ turns, messages }: ChatView) =>
  turns.some(isLost) ||
  (messages.some(isBeingWritten) && !turns.some(({ state }) => state === 'asked'));

/** A conversation that had only just begun, by what was asked in it. */
async function findSession(turn: Turn): Promise<string | null> {
  const isOlder = (changedAt: number | null) =>
    (changedAt ?? 0) < turn.askedAt - CLOCK_DIFFERENCE_MS;
  const found = await findConversation(async ({ sessionId, changedAt }) => {
    if (isOlder(changedAt)) return true;
    const messages = await fetchMessages(sessionId);
    return matchTurns({ turns: [turn], messages, sessionId: null }).size > 0;
  });
  return found && !isOlder(found.changedAt) ? found.sessionId : null;
}

const lengthOf = ({ messages }: ChatView) =>
  messages.reduce((sum, { content }) => sum + content.length + 1, 0);

/** Asks the exchange what it has stored. Answers what came of it. */
async function look(view: ChatView): Promise<'news' | 'nothing' | 'neverArrived' | 'unknown'> {
  const { key } = view;
  const lost = view.turns.find(isLost);
  try {
    const sessionId = view.sessionId ?? (lost && (await findSession(lost)));
    if (!sessionId) return 'neverArrived';
    const messages = await fetchMessages(sessionId);
    changeChat(key, (present) => ({ ...withMessages(present, messages), sessionId }));
  } catch {
    return 'unknown';
  }
  const present = findChat(key);
  if (!present || lengthOf(present) !== lengthOf(view)) return 'news';
  const stored = matchTurns(present);
  return present.turns.some((turn) => isLost(turn) && !stored.has(turn))
    ? 'neverArrived'
    : 'nothing';
}

function giveUp(key: string, text: string) {
  const failure = { text: l10nTranslate(text), isFinal: false };
  changeChat(key, ({ turns, messages }) => ({
    turns: turns.map((turn) => (isLost(turn) ? { ...turn, state: 'failed', failure } : turn)),
    messages: messages.map((one) => (isBeingWritten(one) ? { ...one, status: 'left' } : one)),
  }));
}

/**
 * The exchange goes on writing after the stream has broken: its answer is fetched from there. Ends before that
 * is whole if it doesn't grow and another question waits.
 */
export async function recover(key: string): Promise<void> {
  let quiet = 0;
  let missing = 0;
  for (;;) {
    const view = findChat(key);
    if (!view || !isUnfinished(view)) return;
    const found = await look(view);
    quiet = found === 'news' ? 0 : quiet + 1;
    missing = found === 'neverArrived' ? missing + 1 : 0;
    if (missing >= LOOKS_FOR_QUESTION) return giveUp(key, 'ai_connectionLost');
    if (quiet >= MOST_LOOKS) return giveUp(key, 'ai_unavailable');
    const present = findChat(key);
    if (!present || !isUnfinished(present)) return;
    const isNextDue = present.turns.some(({ state }) => state === 'waiting');
    if (isNextDue && found === 'nothing' && quiet >= LOOKS_BEFORE_NEXT) return;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}
