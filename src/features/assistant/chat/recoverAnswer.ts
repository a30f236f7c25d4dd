import { l10nTranslate } from '@/texts';
import { findConversation } from '../conversations/conversationsQuery';
import type { ChatState, Turn } from './ChatState';
import { changeChat, findChat } from './chats';
import { fetchMessages, withMessages } from './loadChat';
import type { Message } from './Message';
import { CLOCK_DIFFERENCE_MS, matchTurns } from './matchTurns';

const PAUSE_MS = 2000;
/** Number of checks without news after which the search ends. */
const MOST_LOOKS = 60;
/**
 * If the question isn't among the stored messages after this many checks, it never reached the
 * exchange.
 */
const LOOKS_FOR_QUESTION = 5;
/** Number of checks without news after which the next question is sent anyway. */
const LOOKS_BEFORE_NEXT = 5;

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
 * id.
 */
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

const lengthOf = ({ messages }: ChatState) =>
  messages.reduce((sum, { content }) => sum + content.length + 1, 0);

/**
 * Loads the stored messages once. Returns `neverArrived` if the question isn't among them, and
 * `unknown` if the request fails.
 */
async function look(view: ChatState): Promise<'news' | 'nothing' | 'neverArrived' | 'unknown'> {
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
 * Loads the stored messages repeatedly until the answer is complete, as the exchange continues
 * writing after the stream has broken. Ends early if the answer doesn't grow and another question
 * is waiting.
 */
export async function recoverAnswer(key: string): Promise<void> {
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
