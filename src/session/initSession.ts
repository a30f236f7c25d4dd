import { popBackTo, provideToNavigation, pushUnlessCurrent } from '@/navigation';
import { provideSession } from '@/net/http';
import { openPrivateStreams } from '@/net/streams';
import { deleteUserResponses } from '@/platform/storage';
import { isSignOutPending } from './isSignOutPending';
import { listenToOtherTabs } from './otherTabs';
import { reloadAfterSlowStorage } from './reloadAfterSlowStorage';
import { restoreSession } from './restoreSession';
import {
  expireSavedToken,
  findSavedAccount,
  forgetAllAccounts,
  isSameCredential,
  loadSavedAccounts,
  savedAccounts,
} from './savedAccounts';
import {
  currentSession,
  endRefusedSession,
  endSession,
  hasFuturesAccount,
  isSignedIn,
  onSessionEnd,
  onSignedIn,
} from './session';
import { syncSessionAcrossTabs } from './syncSessionAcrossTabs';

async function showSessionEnded() {
  await (await import('./showSessionEnded')).showSessionEnded();
}

/**
 * Called when the exchange has rejected the credential of a request. Ends the current session if it
 * uses this credential, and returns whether it did. A response to an earlier session, or to an
 * attempt to switch to a saved account, doesn't end it.
 */
function expireSessionCredential(
  credentialGeneration: number,
  token: string,
  uid: string,
): boolean {
  const credential = { uid, token, credentialGeneration };
  const session = currentSession();
  // Users who have signed out or deleted the account don't need to be told that the session ended.
  const isEndedByUser = isSignOutPending(credential);
  expireSavedToken(credential);
  if (!isSignedIn(session) || !isSameCredential(session, credential)) return false;
  endRefusedSession();
  if (!isEndedByUser) void showSessionEnded();
  return true;
}

/** Called when the exchange has ended the session in which a request was sent. */
function expireSession(sessionGeneration: number, token: string) {
  const session = currentSession();
  if (!isSignedIn(session) || session.sessionGeneration !== sessionGeneration) return;
  expireSessionCredential(session.credentialGeneration, token, session.uid);
}

function goToLogin() {
  popBackTo('/main');
  pushUnlessCurrent('/login');
}

/**
 * Restores the session that is stored on the device. Called at start-up, before the first screen.
 * Returns the function that stops listening to other tabs.
 */
export function initSession(): () => void {
  provideSession({
    current: currentSession,
    expireSessionCredential,
    expireSession,
    clearAccountPoolAndActiveUser() {
      const isEndedByUser = savedAccounts().some(isSignOutPending);
      if (!isEndedByUser) void showSessionEnded();
      void forgetAllAccounts();
      endSession();
    },
    async showPasswordResetRequired(data) {
      const { showPasswordResetRequired } = await import('./showPasswordResetRequired');
      await showPasswordResetRequired(data);
    },
    goToLogin,
  });
  provideToNavigation({
    isSignedIn: () => isSignedIn(currentSession()),
    hasFuturesAccount: () => hasFuturesAccount(currentSession()),
  });
  loadSavedAccounts();
  if (!restoreSession()) endSession();
  onSignedIn(openPrivateStreams);
  // The responses of a removed account were already deleted, but its session may have cached more.
  onSessionEnd(({ uid }) => {
    if (!findSavedAccount(uid)) deleteUserResponses(uid);
  });
  void reloadAfterSlowStorage();
  return listenToOtherTabs(syncSessionAcrossTabs);
}
