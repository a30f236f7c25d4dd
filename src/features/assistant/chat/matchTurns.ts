import { SECOND } from '@/lib/dates';
import { compareIds } from '@/lib/read';
import { BEGINNING, type ChatView, isUnderWay, type Turn } from './ChatView';
import type { Message } from './Message';

/** What the phone knows of the exchange's clock is a little behind or ahead. */
export const CLOCK_DIFFERENCE_MS = 5 * SECOND;

/** The same has perhaps been asked before, and its message isn't always known: the time tells too. */
const isLater = ({ after, askedAt }: Turn, { id, writtenAt }: Message) =>
  compareIds(id, after ?? BEGINNING) > 0 &&
  (writtenAt === null || writtenAt >= askedAt - CLOCK_DIFFERENCE_MS);

const mayBegin = (turn: Turn, message: Message) =>
  isLater(turn, message) && message.isFromUser !== turn.isByItself;

function begins(turn: Turn, message: Message): boolean {
  const { isFromUser, content, analysis } = message;
  if (!isLater(turn, message)) return false;
  return turn.isByItself
    ? !isFromUser && analysis === turn.analysis
    : isFromUser && content.trim() === turn.question;
}

/** The one question that is open, where what was said before it is known. */
function onlyOpen({ turns, sessionId }: Pick<ChatView, 'turns' | 'sessionId'>): Turn | undefined {
  const last = turns.findLast(({ state }) => state !== 'waiting');
  const isOnly = turns.filter(isUnderWay).every((turn) => turn === last);
  return sessionId && last?.after && isUnderWay(last) && isOnly ? last : undefined;
}

/**
 * What the exchange has stored of each turn: the question and what came after it. An earlier answer to
 * the same question is none of it, and no message belongs to two.
 */
export function matchTurns({
  turns,
  messages,
  sessionId,
}: Pick<ChatView, 'turns' | 'messages' | 'sessionId'>): ReadonlyMap<Turn, readonly Message[]> {
  const found = new Map<Turn, readonly Message[]>();
  const open = onlyOpen({ turns, sessionId });
  let next = 0;
  for (const turn of turns) {
    const asWritten = messages.findIndex(
      (message, index) => index >= next && begins(turn, message),
    );
    // The exchange may write questions down in words of its own: the one that is open was asked last.
    const start =
      asWritten < 0 && turn === open
        ? messages.findLastIndex((message, index) => index >= next && mayBegin(turn, message))
        : asWritten;
    if (start < 0) continue;
    const end = messages.findIndex(
      (message, index) =>
        index > start &&
        (message.isFromUser || turns.some((other) => other.isByItself && begins(other, message))),
    );
    next = end < 0 ? messages.length : end;
    found.set(turn, messages.slice(start, next));
  }
  return found;
}
