import type { ChatView, Turn } from './ChatView';
import type { Message } from './Message';

/** Clocks differ a little. */
const TOLERANCE_MS = 60_000;

const isLater = ({ after, askedAt }: Turn, { id, writtenAt }: Message) =>
  after === null ? (writtenAt ?? 0) >= askedAt - TOLERANCE_MS : id > after;

const begins = (turn: Turn, { isFromUser, content, analysis }: Message) =>
  turn.isByItself
    ? !isFromUser && analysis === turn.analysis
    : isFromUser && content.trim() === turn.question;

/**
 * What the exchange has stored of each turn: the question and what came after it. An earlier answer to
 * the same question is none of it, and no message belongs to two.
 */
export function matchTurns({
  turns,
  messages,
}: Pick<ChatView, 'turns' | 'messages'>): ReadonlyMap<Turn, readonly Message[]> {
  const found = new Map<Turn, readonly Message[]>();
  let next = 0;
  for (const turn of turns) {
    const start = messages.findIndex(
      (message, index) => index >= next && isLater(turn, message) && begins(turn, message),
    );
    if (start < 0) continue;
    const end = messages.findIndex(({ isFromUser }, index) => index > start && isFromUser);
    next = end < 0 ? messages.length : end;
    found.set(turn, messages.slice(start, next));
  }
  return found;
}
