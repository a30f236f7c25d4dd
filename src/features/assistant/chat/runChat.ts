import { SECOND } from '@/lib/dates';
import { serverNowMs } from '@/net/http';
import type { Analysis } from '../analyses';
import { isTurnPending, type Turn } from './ChatState';
import { changeChat, changeTurn, findChat, newId } from './chats';
import { loadChat } from './loadChat';
import { isUnfinished, recoverAnswer } from './recoverAnswer';
import { sendQuestion } from './sendQuestion';

const running = new Set<string>();

/** Sends the questions of a conversation one after the other, and collects their answers. */
export async function runChat(key: string): Promise<void> {
  if (running.has(key)) return;
  running.add(key);
  try {
    for (;;) {
      if (findChat(key)?.status === 'loading') await loadChat(key);
      const chat = findChat(key);
      if (chat && isUnfinished(chat)) await recoverAnswer(key);
      const updatedChat = findChat(key);
      const next = updatedChat?.turns.find(({ state }) => state === 'waiting');
      if (next) await sendQuestion(key, next);
      else if (!updatedChat || !isUnfinished(updatedChat)) return;
    }
  } finally {
    running.delete(key);
  }
}

interface Question {
  readonly question: string;
  readonly analysis?: Analysis;
  readonly isByItself?: boolean;
}

const NEW_TURN = {
  analysis: null,
  isByItself: false,
  after: null,
  state: 'waiting',
  answer: '',
  card: null,
  failure: null,
} as const;

export function addTurn(key: string, question: Question) {
  const turn: Turn = { ...NEW_TURN, ...question, id: newId(), askedAt: serverNowMs() };
  changeChat(key, ({ turns }) => ({ turns: [...turns, turn] }));
  void runChat(key);
}

/** The same question within this time is a double tap, even if it is already answered. */
const DOUBLE_TAP_MS = SECOND;

/** Sends a question in the user's own words. Does nothing if the same question is still pending. */
export function askQuestion(key: string, question: string) {
  const isRepeated = findChat(key)?.turns.some(
    (turn) =>
      turn.question === question &&
      (isTurnPending(turn) || serverNowMs() - turn.askedAt < DOUBLE_TAP_MS),
  );
  if (!isRepeated) addTurn(key, { question });
}

/** Sends a failed question again, unless the exchange has received it after all. */
export async function askAgain(key: string, id: string): Promise<void> {
  await loadChat(key);
  // False if the exchange has received the question, or if another tap has already sent it again.
  const isStillFailed = findChat(key)?.turns.some((turn) => turn.id === id && turn.failure);
  if (!isStillFailed) return runChat(key);
  changeTurn(key, id, { state: 'waiting', failure: null, answer: '', askedAt: serverNowMs() });
  return runChat(key);
}
