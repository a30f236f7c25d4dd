import { useSyncExternalStore } from 'react';
import { DAY, HOUR } from '@/lib/dates';
import { integer } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import { onEverySecond } from '@/platform/ticks';
import { currentSession } from '@/session';

/** What comes from an answer can be done for so long after it was written. */
const VALID_MS = HOUR;
/** Nobody's clock is off by so much: then a mark has nothing left to hold back. */
const REMEMBERED_MS = DAY;
/** Tells the marks of this page from those that other tabs have made of the same action. */
const PAGE = Math.random().toString(36).slice(2);

/** With the time. A mark is on the disk before an order leaves, and outlives signing out. */
const marks = secureEntries('AI_AGENT_ACTION_CLICKED:', integer);

const marksOf = (key: string) => `${currentSession().uid ?? 'guest'}:${key} `;
const ownMark = (key: string) => marksOf(key) + PAGE;
const isMarked = (key: string, since: number) =>
  marks.names().some((name) => name.startsWith(marksOf(key)) && (marks.get(name) ?? 0) >= since);

const listeners = new Set<() => void>();
const tell = () => {
  for (const listener of [...listeners]) listener();
};

const isOver = (writtenAt: number | null) =>
  writtenAt === null || serverNowMs() >= writtenAt + VALID_MS;

/** For the ways on from a card of which only one can be taken. */
export const choiceKey = (cardKey: string) => `${cardKey}:actions-completed`;

/** Whether it can be taken, has been taken, or has run out. */
export type ActionState = 'open' | 'used' | 'over';

/** What is told of advice that can't be followed any more. */
export const CLOSED_TEXTS = { used: 'ai_planUsed', over: 'ai_planExpired' } as const;

/**
 * By the exchange's clock. A question can be asked again of a later answer, also where that has the same
 * content, and so the same key; an order can't.
 */
export function actionState(
  key: string,
  writtenAt: number | null,
  isQuestion = false,
): ActionState {
  if (isMarked(key, isQuestion ? (writtenAt ?? 0) : 0)) return 'used';
  return isOver(writtenAt) ? 'over' : 'open';
}

/** The same, with what other tabs have done in the meantime. */
export async function canStillFollow(...action: Parameters<typeof actionState>): Promise<boolean> {
  await marks.readOtherTabs();
  tell();
  return actionState(...action) === 'open';
}

function forgetOldMarks() {
  for (const name of marks.names()) {
    if (serverNowMs() - (marks.get(name) ?? 0) > REMEMBERED_MS) marks.remove(name);
  }
}

/** Ends when it is on the disk. */
export async function markActionUsed(key: string): Promise<void> {
  forgetOldMarks();
  const marked = marks.set(ownMark(key), serverNowMs());
  tell();
  await marked;
}

/** For what was marked before it left, and then came to nothing. What another tab has sent stays marked. */
export function reopenAction(key: string) {
  marks.remove(ownMark(key));
  tell();
}

function onChange(listener: () => void) {
  listeners.add(listener);
  const stop = onEverySecond(listener);
  return () => {
    listeners.delete(listener);
    stop();
  };
}

/** For what is on screen when the hour is over, or when it is used elsewhere on the screen. */
export const useActionState = (...action: Parameters<typeof actionState>): ActionState =>
  useSyncExternalStore(onChange, () => actionState(...action));
