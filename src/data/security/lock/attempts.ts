import { secureStore } from '@/platform/secureStorage';
import { keyOfUser } from '@/platform/storage';
import { currentSession } from '@/session';

const ATTEMPTS = 5;

const key = () => keyOfUser('app_lock_attempts', currentSession().uid);

/** How many patterns may still be wrong. A restart or another tab brings no new ones. */
export function attemptsLeft(): number {
  const kept = secureStore().get(key());
  return kept === null ? ATTEMPTS : Number(kept) || 0;
}

export async function countWrongPattern(): Promise<number> {
  const store = secureStore();
  await store.reload().catch(() => {});
  const left = Math.max(0, attemptsLeft() - 1);
  await store.set(key(), String(left));
  return left;
}

export const restoreAttempts = () => secureStore().remove(key());
