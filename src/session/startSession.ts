import { popBackTo, provideToNavigation, pushUnlessCurrent } from '@/navigation';
import { provideSession } from '@/net/http';
import { openPrivateStreams } from '@/net/streams';
import { followOtherTab } from './followOtherTab';
import { isLeaving } from './isLeaving';
import { listenToOtherTabs } from './otherTabs';
import { restoreSession } from './restoreSession';
import {
  expireSavedToken,
  forgetAllAccounts,
  loadSavedAccounts,
  sameCredential,
  savedAccounts,
} from './savedAccounts';
import {
  currentSession,
  endRefusedSession,
  endSession,
  hasFuturesAccount,
  isSignedIn,
  onSignedIn,
} from './session';
import { startAgainIfLate } from './startAgainIfLate';

/** Who signs out or deletes the account knows why the session ends. */
async function tellOfEnd(isMeant: boolean) {
  if (!isMeant) await (await import('./tellOfEnd')).tellOfEnd();
}

/**
 * The exchange has refused a request's credential. Answers whether that was the session's own: an
 * answer to an earlier session, or to a saved account that was tried out, leaves it untouched.
 */
function expireSessionCredential(
  credentialGeneration: number,
  token: string,
  uid: string,
): boolean {
  const refused = { uid, token, credentialGeneration };
  const session = currentSession();
  const isMeant = isLeaving(refused);
  expireSavedToken(refused);
  if (!isSignedIn(session) || !sameCredential(session, refused)) return false;
  endRefusedSession();
  void tellOfEnd(isMeant);
  return true;
}

/** The exchange has ended the session that a request was sent in. */
function expireSession(sessionGeneration: number, token: string) {
  const session = currentSession();
  if (!isSignedIn(session) || session.sessionGeneration !== sessionGeneration) return;
  expireSessionCredential(session.credentialGeneration, token, session.uid);
}

function goToLogin() {
  popBackTo('/main');
  pushUnlessCurrent('/login');
}

/** Takes up the session that the device has kept. Start-up calls it before the first screen. Answers how to stop. */
export function startSession(): () => void {
  provideSession({
    current: currentSession,
    expireSessionCredential,
    expireSession,
    clearAccountPoolAndActiveUser() {
      void tellOfEnd(savedAccounts().some(isLeaving));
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
  void startAgainIfLate();
  return listenToOtherTabs(followOtherTab);
}
