import { popBackTo, provideToNavigation, pushUnlessCurrent } from '@/navigation';
import { provideSession } from '@/net/http';
import { openPrivateStreams } from '@/net/streams';
import { expireSession, expireSessionCredential } from './expireSession';
import { followOtherTab } from './followOtherTab';
import { listenToOtherTabs } from './otherTabs';
import { forgetAllAccounts, loadSavedAccounts } from './savedAccounts';
import { currentSession, endSession, isSignedIn, onSignedIn } from './session';
import { showPasswordResetRequired } from './showPasswordResetRequired';
import { restoreSession } from './signIn';

const FUTURES_OPEN = 1;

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
      void forgetAllAccounts();
      endSession();
    },
    showPasswordResetRequired,
    goToLogin,
  });
  provideToNavigation({
    isSignedIn: () => isSignedIn(currentSession()),
    hasFuturesAccount: () => currentSession().user?.openContract === FUTURES_OPEN,
  });
  loadSavedAccounts();
  if (!restoreSession()) endSession();
  onSignedIn(openPrivateStreams);
  return listenToOtherTabs(followOtherTab);
}
