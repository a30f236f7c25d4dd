import { useSyncExternalStore } from 'react';
import { HOUR } from '@/lib/dates';
import { dictionary, integer } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { storedChoice } from '@/platform/storage';
import { onEverySecond } from '@/platform/ticks';

/** When the user has taken which action. One that ran out long ago needs no mark. */
const usedActions = storedChoice(
  'AI_AGENT_ACTION_CLICKED',
  dictionary(integer),
  {},
  { of: 'user' },
);

const isOver = (writtenAt: number | null) =>
  writtenAt === null || serverNowMs() >= writtenAt + HOUR;

/** For the ways on from a card of which only one can be taken. */
export const choiceKey = (cardKey: string) => `${cardKey}:actions-completed`;

/** Whether it can be taken, has been taken, or has run out. */
export type ActionState = 'open' | 'used' | 'over';

/** What is told of advice that can't be followed any more. */
export const CLOSED_TEXTS = { used: 'ai_planUsed', over: 'ai_planExpired' } as const;

/** What comes from an answer can be done once, within an hour of it by the exchange's clock. */
export function actionState(key: string, writtenAt: number | null): ActionState {
  if (key in usedActions.get()) return 'used';
  return isOver(writtenAt) ? 'over' : 'open';
}

export const isActionOpen = (key: string, writtenAt: number | null): boolean =>
  actionState(key, writtenAt) === 'open';

export function markActionUsed(key: string) {
  const now = serverNowMs();
  const recent = Object.entries(usedActions.get()).filter(([, at]) => now - at < 24 * HOUR);
  usedActions.set({ ...Object.fromEntries(recent), [key]: now });
}

/** For what was marked before it left, and then came to nothing. */
export function reopenAction(key: string) {
  const { [key]: _, ...others } = usedActions.get();
  usedActions.set(others);
}

function onChange(listener: () => void) {
  const stops = [usedActions.subscribe(listener), onEverySecond(listener)];
  return () => {
    for (const stop of stops) stop();
  };
}

/** For what is on screen when the hour is over, or when it is used elsewhere on the screen. */
export const useActionState = (key: string, writtenAt: number | null): ActionState =>
  useSyncExternalStore(onChange, () => actionState(key, writtenAt));

export const useIsActionOpen = (key: string, writtenAt: number | null): boolean =>
  useActionState(key, writtenAt) === 'open';
