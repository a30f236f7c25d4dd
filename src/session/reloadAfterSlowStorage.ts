import { lateSecureStore } from '@/platform/secureStorage';
import { hasActiveAccount } from './savedAccounts';
import { currentSession, isSignedIn } from './session';

/** Prevents endless reloads on a device whose storage is always slow. */
function isReload(): boolean {
  const [start] = performance.getEntriesByType('navigation');
  return start instanceof PerformanceNavigationTiming && start.type === 'reload';
}

/**
 * Reloads the app if it has started signed out only because the device's storage was slow. A reload
 * is needed because the app lock is checked at start-up.
 */
export async function reloadAfterSlowStorage(): Promise<void> {
  const store = await lateSecureStore;
  if (isSignedIn(currentSession()) || !hasActiveAccount(store) || isReload()) return;
  // `sessionStorage` contains the link that has launched the app, so that it is opened only once.
  // Clear it, because the reloaded app must open the link again.
  sessionStorage.clear();
  location.reload();
}
