import { lateSecureStore } from '@/platform/secureStorage';
import { hasActiveAccount } from './savedAccounts';
import { currentSession, isSignedIn } from './session';

/** A device that is always slow would start for ever. */
function isReload(): boolean {
  const [start] = performance.getEntriesByType('navigation');
  return start instanceof PerformanceNavigationTiming && start.type === 'reload';
}

/**
 * Who was taken for a guest only because the device was busy starts once more, as themselves: a new
 * start also asks for the app lock.
 */
export async function startAgainIfLate(): Promise<void> {
  const store = await lateSecureStore;
  if (isSignedIn(currentSession()) || !hasActiveAccount(store) || isReload()) return;
  // The link that has opened the app opens again, for them.
  sessionStorage.clear();
  location.reload();
}
