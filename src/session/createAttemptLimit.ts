import { secureStore } from '@/platform/secureStorage';
import { currentSession } from './session';

const MAX_ATTEMPTS = 5;

/**
 * Counts how many attempts the signed-in user has left to enter a secret. The count is kept in the
 * secure store, so a restart or another tab doesn't reset it.
 */
export function createAttemptLimit(storageKeyOf: (uid: string) => string) {
  const key = () => storageKeyOf(currentSession().uid ?? '');
  const reload = () =>
    secureStore()
      .reload()
      .catch(() => {});
  function remainingAttempts(): number {
    const stored = secureStore().get(key());
    return stored === null ? MAX_ATTEMPTS : Number(stored) || 0;
  }
  return {
    remaining: remainingAttempts,
    /** Unlike `remaining`, also counts the latest attempts in other tabs. */
    async hasRemaining(): Promise<boolean> {
      await reload();
      return remainingAttempts() > 0;
    },
    async countWrongAttempt(): Promise<number> {
      await reload();
      const remaining = Math.max(0, remainingAttempts() - 1);
      await secureStore().set(key(), String(remaining));
      return remaining;
    },
    async reset(): Promise<void> {
      if (secureStore().get(key()) !== null) await secureStore().remove(key());
    },
  };
}
