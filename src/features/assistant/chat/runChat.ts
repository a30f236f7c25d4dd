import { SECOND } from '@/lib/dates';
import { serverNowMs } from '@/net/http';
import type { Analysis } from '../analyses';
import { ask } from './ask';
import { isOnItsWay, type Turn } from './ChatView';
import { changeChat, changeTurn, findChat, newId } from './chats';
import { loadChat } from './loadChat';
import { isUnfinished, recover } from './recover';

const running = new Set<string>();

/** Gets the answers to all that has been asked in a conversation, one after the other. */
export async function runChat(key: string): Promise<void> {
  if (running.has(key)) return;
  running.add(key);
  try {
    for (;;) {
      if (findChat(key)?.status === 'loading') await loadChat(key);
      const view = findChat(key);
      if (view && isUnfinished(view)) await recover(key);
      const present = findChat(key);
      const next = present?.turns.find(({ state }) => state === 'waiting');
      if (next) await ask(key, next);
      else if (!present || !isUnfinished(present)) return;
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

const NEW = {
  analysis: null,
  isByItself: false,
  after: null,
  state: 'waiting',
  answer: '',
  card: null,
  failure: null,
} as const;

export function addTurn(key: string, question: Question) {
  const turn: Turn = { ...NEW, ...question, id: newId(), askedAt: serverNowMs() };
  changeChat(key, ({ turns }) => ({ turns: [...turns, turn] }));
  void runChat(key);
}

/** Taps closer together are one, however quick the answer. */
const BURST_MS = SECOND;

/** In the user's own words. Whatever is on its way is asked once. */
export function askQuestion(key: string, question: string) {
  const isAsked = findChat(key)?.turns.some(
    (turn) =>
      turn.question === question && (isOnItsWay(turn) || serverNowMs() - turn.askedAt < BURST_MS),
  );
  if (!isAsked) addTurn(key, { question });
}

/** Once more, unless the exchange has it after all. */
export async function askAgain(key: string, id: string): Promise<void> {
  await loadChat(key);
  // The exchange has it, or another tap was quicker.
  const isStillFailed = findChat(key)?.turns.some((turn) => turn.id === id && turn.failure);
  if (!isStillFailed) return runChat(key);
  changeTurn(key, id, { state: 'waiting', failure: null, answer: '', askedAt: serverNowMs() });
  return runChat(key);
}
