import { useSyncExternalStore } from 'react';
import { DAY, HOUR } from '@/lib/dates';
import { dictionary, integer } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { serverNowMs } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { isNativeShell } from '@/platform/shell';
import { storedChoice } from '@/platform/storage';
import { onEverySecond } from '@/platform/ticks';
import { currentSession } from '@/session';

/** What comes from an answer can be done for so long after it was written. */
const VALID_MS = HOUR;
/** Nobody's clock is off by so much: then a mark has nothing left to hold back. */
const REMEMBERED_MS = DAY;
/** A device that is slower than that holds nothing up. */
const PATIENCE_MS = 500;

const PREFIX = 'AI_AGENT_ACTION_CLICKED:';
const isMark = (entry: string) => entry.startsWith(PREFIX);

/**
 * Each action that a user has taken has an entry of its own, with the time: tabs don't write over each
 * other's. It is on the disk before an order leaves, and outlives signing out.
 */
const markOf = (key: string) => `${PREFIX}${currentSession().uid ?? 'guest'}:${key}`;

/** Earlier versions kept all of them in one. */
const olderMarks = storedChoice('AI_AGENT_ACTION_CLICKED', dictionary(integer), {}, { of: 'user' });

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

/** By the exchange's clock. */
export function actionState(key: string, writtenAt: number | null): ActionState {
  if (secureStore().get(markOf(key)) !== null || key in olderMarks.get()) return 'used';
  return isOver(writtenAt) ? 'over' : 'open';
}

/** The same, with what other tabs have done in the meantime. */
export async function canStillFollow(key: string, writtenAt: number | null): Promise<boolean> {
  // A shell has no tabs.
  if (!isNativeShell()) {
    await withinTime(secureStore().reload(isMark), PATIENCE_MS).catch((error) =>
      log.warning(`advice that other tabs have followed not read: ${errorText(error)}`),
    );
    tell();
  }
  return actionState(key, writtenAt) === 'open';
}

function forgetOldMarks() {
  for (const entry of secureStore().keys().filter(isMark)) {
    const isOld = serverNowMs() - Number(secureStore().get(entry)) > REMEMBERED_MS;
    if (isOld) void secureStore().remove(entry);
  }
}

/** Ends when it is on the disk. */
export async function markActionUsed(key: string): Promise<void> {
  forgetOldMarks();
  const marked = secureStore().set(markOf(key), String(serverNowMs()));
  tell();
  await withinTime(marked, PATIENCE_MS).catch(() => {});
}

/** For what was marked before it left, and then came to nothing. */
export function reopenAction(key: string) {
  void secureStore().remove(markOf(key));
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
export const useActionState = (key: string, writtenAt: number | null): ActionState =>
  useSyncExternalStore(onChange, () => actionState(key, writtenAt));
