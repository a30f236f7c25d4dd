export { isChangingAccount } from './accountChange';
export { createAttemptLimit } from './createAttemptLimit';
export { provideBalance } from './createSavedAccount';
export { createUserDraft } from './createUserDraft';
export { initSession } from './initSession';
export {
  accountRequestBody,
  forgetTypedAccount,
  type LoginPrefill,
  lastAccount,
  signInForm,
} from './loginPrefill';
export {
  canCheckLoginPassword,
  checkLoginPassword,
  forgetPasswordVerifier,
  makePasswordVerifier,
  passwordAttemptsLeft,
  storePasswordVerifier,
} from './passwordVerifier';
export type { UserInfo } from './readUserInfo';
export { SessionBoundary } from './SessionBoundary';
export { identityDataKey, type SavedAccount, savedAccounts } from './savedAccounts';
export { secureEntryKey } from './secureEntryKey';
export {
  currentSession,
  hasFuturesAccount,
  isCurrentSession,
  isSignedIn,
  onSessionEnd,
  onSignedIn,
  type Session,
  type SignedInSession,
  watchSession,
} from './session';
export {
  completeSignIn,
  isTokenValid,
  refreshSignedInUser,
  saveCurrentAccount,
} from './signIn';
export { removeAccount, signOutAllAccounts, signOutLocally, startSignOut } from './signOut';
export { clearSignOutPending, markSignOutPending } from './signOutPending';
export { addAccount, MAX_ACCOUNTS, switchTo } from './switchAccount';
export {
  useHasFuturesAccount,
  useIsSignedIn,
  useSavedAccounts,
  useSession,
  useUser,
} from './useSession';
