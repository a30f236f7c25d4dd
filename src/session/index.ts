export { AccountView } from './AccountView';
export { isChangingAccount } from './accountFlow';
export { provideBalance } from './accountToSave';
export { attemptsAt } from './attempts';
export { beginLeaving, cancelLeaving } from './leaving';
export {
  accountBody,
  forgetTypedAccount,
  type LoginPrefill,
  lastAccount,
  signInForm,
} from './loginPrefill';
export { ownDraft } from './ownDraft';
export {
  canCheckLoginPassword,
  checkLoginPassword,
  forgetPasswordVerifier,
  makePasswordVerifier,
  passwordAttemptsLeft,
  storePasswordVerifier,
} from './passwordVerifier';
export type { UserInfo } from './readUserInfo';
export { papersKey, type SavedAccount, savedAccounts } from './savedAccounts';
export { sealedKey } from './sealedKey';
export {
  currentSession,
  hasFuturesAccount,
  isCurrent,
  isSignedIn,
  onSignedIn,
  type Session,
  type SignedInSession,
  watchSession,
} from './session';
export {
  completeSignIn,
  isSessionOpen,
  refreshSignedInUser,
  saveCurrentAccount,
} from './signIn';
export { forgetDevice, removeAccount, signOutLocally, startSignOut } from './signOut';
export { startSession } from './startSession';
export { addAccount, MAX_ACCOUNTS, switchTo } from './switchAccount';
export {
  useHasFuturesAccount,
  useIsSignedIn,
  useSavedAccounts,
  useSession,
  useUser,
} from './useSession';
