import { SECOND } from '@/lib/dates';
import { compareIds } from '@/lib/read';
import { BEFORE_FIRST_MESSAGE, type ChatState, isTurnInFlight, type Turn } from './ChatState';
import type { Message } from './Message';

/** Maximum difference between the exchange's clock and the phone's estimate of it. */
export const CLOCK_DIFFERENCE_MS = 5 * SECOND;

/**
 * Returns whether the message was written after the question was asked; otherwise it may belong to
 * an earlier, identical question. Compares the times as well, because the ID of the message before
 * the question (`after`) may be unknown.
 */
const isLater = ({ after, askedAt }: Turn, { id, writtenAt }: Message) =>
  compareIds(id, after ?? BEFORE_FIRST_MESSAGE) > 0 &&
  (writtenAt === null || writtenAt >= askedAt - CLOCK_DIFFERENCE_MS);

const mayBeFirstMessage = (turn: Turn, message: Message) =>
  isLater(turn, message) && message.isFromUser !== turn.isByItself;

function isFirstMessage(turn: Turn, message: Message): boolean {
  const { isFromUser, content, analysis } = message;
  if (!isLater(turn, message)) return false;
  return turn.isByItself
    ? !isFromUser && analysis === turn.analysis
    : isFromUser && content.trim() === turn.question;
}

/** Returns the question in flight, if there is only one and the message before it is known. */
function findOnlyTurnInFlight({
  turns,
  sessionId,
}: Pick<ChatState, 'turns' | 'sessionId'>): Turn | undefined {
  const last = turns.findLast(({ state }) => state !== 'waiting');
  const isOnly = turns.filter(isTurnInFlight).every((turn) => turn === last);
  return sessionId && last?.after && isTurnInFlight(last) && isOnly ? last : undefined;
}

/**
 * Finds the stored messages of each turn: the question, and everything up to the next one. Ignores
 * earlier, identical questions. Each message belongs to at most one turn.
 */
export function matchTurns({
  turns,
  messages,
  sessionId,
}: Pick<ChatState, 'turns' | 'messages' | 'sessionId'>): ReadonlyMap<Turn, readonly Message[]> {
  const messagesByTurn = new Map<Turn, readonly Message[]>();
  const onlyTurnInFlight = findOnlyTurnInFlight({ turns, sessionId });
  let nextIndex = 0;
  for (const turn of turns) {
    const exactStart = messages.findIndex(
      (message, index) => index >= nextIndex && isFirstMessage(turn, message),
    );
    // The exchange may store a question in other words. The latest stored question must then be the
    // one in flight.
    const start =
      exactStart < 0 && turn === onlyTurnInFlight
        ? messages.findLastIndex(
            (message, index) => index >= nextIndex && mayBeFirstMessage(turn, message),
          )
        : exactStart;
    if (start < 0) continue;
    const end = messages.findIndex(
      (message, index) =>
        index > start &&
        (message.isFromUser ||
          turns.some((other) => other.isByItself && isFirstMessage(other, message))),
    );
    nextIndex = end < 0 ? messages.length : end;
    messagesByTurn.set(turn, messages.slice(start, nextIndex));
  }
  return messagesByTurn;
}
