import { secureStore } from '@/platform/secureStorage';
import { currentSession } from './session';

const ATTEMPTS = 5;

/**
 * Counts how many attempts the signed-in user has left to enter a secret. A restart or another tab
 * doesn't reset the count.
 */
export function secretAttempts(keyOf: (uid: string) => string) {
  const key = () => keyOf(currentSession().uid ?? '');
  const reload = () =>
    secureStore()
      .reload()
      .catch(() => {});
  function left(): number {
    const kept = secureStore().get(key());
    return kept === null ? ATTEMPTS : Number(kept) || 0;
  }
  return {
    left,
    /** Includes attempts in other tabs. */
    async areLeft(): Promise<boolean> {
      await reload();
      return left() > 0;
    },
    async countWrong(): Promise<number> {
      await reload();
      const rest = Math.max(0, left() - 1);
      await secureStore().set(key(), String(rest));
      return rest;
    },
    async restore(): Promise<void> {
      if (secureStore().get(key()) !== null) await secureStore().remove(key());
    },
  };
}
