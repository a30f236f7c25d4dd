import { useSyncExternalStore } from 'react';
import { DAY, HOUR } from '@/lib/dates';
import { integer } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import { onEverySecond } from '@/platform/ticks';
import { currentSession } from '@/session';

/** Time for which the actions below an answer stay available after it was written. */
const VALID_MS = HOUR;
/**
 * Time after which marks are deleted. By then their actions have expired, even if a clock was wrong
 * by hours.
 */
const MARK_LIFETIME_MS = DAY;
/** Identifies the marks of this page, as other tabs may have marked the same action. */
const PAGE_ID = Math.random().toString(36).slice(2);

/**
 * Exchange time at which each action was used. A mark is stored before the order is sent, and stays
 * when the user signs out.
 */
const marks = secureEntries('AI_AGENT_ACTION_CLICKED:', integer);

const markPrefix = (key: string) => `${currentSession().uid ?? 'guest'}:${key} `;
const ownMarkName = (key: string) => markPrefix(key) + PAGE_ID;
const isMarked = (key: string, since: number) =>
  marks.names().some((name) => name.startsWith(markPrefix(key)) && (marks.get(name) ?? 0) >= since);

const listeners = new Set<() => void>();
const notifyListeners = () => {
  for (const listener of [...listeners]) listener();
};

const isExpired = (writtenAt: number | null) =>
  writtenAt === null || serverNowMs() >= writtenAt + VALID_MS;

/** Shared key for a card's actions if only one of them can be used. */
export const choiceKey = (cardKey: string) => `${cardKey}:actions-completed`;

/** Whether an action is available, was used, or has expired. */
export type ActionState = 'open' | 'used' | 'expired';

/** Messages for advice that can no longer be followed. */
export const UNAVAILABLE_TEXTS = { used: 'ai_planUsed', expired: 'ai_planExpired' } as const;

/**
 * Returns the state by the exchange's clock. For questions (`isQuestion`), marks from before
 * `writtenAt` don't count: a later answer with the same content has the same key, and its questions
 * can be asked again. For orders, all marks count.
 */
export function actionState(
  key: string,
  writtenAt: number | null,
  isQuestion = false,
): ActionState {
  if (isMarked(key, isQuestion ? (writtenAt ?? 0) : 0)) return 'used';
  return isExpired(writtenAt) ? 'expired' : 'open';
}

/** Returns whether the action is still available, after reading the marks of other tabs. */
export async function canStillFollow(...action: Parameters<typeof actionState>): Promise<boolean> {
  await marks.readOtherTabs();
  notifyListeners();
  return actionState(...action) === 'open';
}

function deleteExpiredMarks() {
  for (const name of marks.names()) {
    if (serverNowMs() - (marks.get(name) ?? 0) > MARK_LIFETIME_MS) marks.remove(name);
  }
}

/** Resolves when the mark is stored on the device, or after a timeout. */
export async function markActionUsed(key: string): Promise<void> {
  deleteExpiredMarks();
  const marked = marks.set(ownMarkName(key), serverNowMs());
  notifyListeners();
  await marked;
}

/**
 * Removes this page's mark, but not those of other tabs. For actions that were marked before their
 * order was sent, and then had no effect.
 */
export function reopenAction(key: string) {
  marks.remove(ownMarkName(key));
  notifyListeners();
}

function onChange(listener: () => void) {
  listeners.add(listener);
  const stop = onEverySecond(listener);
  return () => {
    listeners.delete(listener);
    stop();
  };
}

/** Like `actionState`, but re-renders when the action expires or is used elsewhere on the page. */
export const useCardActionState = (...action: Parameters<typeof actionState>): ActionState =>
  useSyncExternalStore(onChange, () => actionState(...action));
